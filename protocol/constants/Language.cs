/*
 * Numbers the languages from 1 up to Korean at 8; inserting one midway would shift the stored
 * numbers after it.
 */
namespace Tolvix.Protocol;

/// <summary>The numbers are stored.</summary>
public enum Language
{
    None = -1,
    English_Us = 1,
    Mandarin_Simplified,
    Mandarin_Traditional,
    Indonesian_Bahasa,
    Vietnamese,
    Thai,
    Japanese,
    Korean,
}
