// Stands for a component whose folder holds no source yet.
