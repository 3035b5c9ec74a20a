#pragma once

#include <filesystem>

// The real folder behind drive C:, made on first use with the folders that every user has. When it cannot be
// used, a place where nothing can be found or made.
std::string homeFolder();

// Makes the folder and those above it that are missing, for this user alone: another user who may write there
// could have scripts run, or put another folder in its place. False with errno.
bool makeFolders(const std::filesystem::path& folder);
