/*
 * Pairs the options that several save formats share with their host keys and writes them beside
 * the format.
 */
#include "objectmodel/options/save_options.h"

void CLxSaveOptions::putCommonOptions(CLxHostDescriptor& arguments)
{
    static constexpr OptionKey keys[] = {
        { 'pSAc', 'AlpC' },
        { 'pSAn', "annotType" },
        { 'pSEP', 'EmbP' },
        { 'pSLr', 'Lyrs' },
        { 'pSSs', 'Spot' },
    };
    putOptions(keys, arguments);
}
