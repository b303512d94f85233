namespace Tolvix.Engine;

/// <summary>The codes that MPEG-4 gives to what is frequent in pictures: the more often, the shorter.</summary>
static class FilmCodes
{
    /// <summary>Which of the two colours have more than a mean, in a whole picture and in one that tells changes.</summary>
    public static readonly string[] ColoursOfWhole = ["1", "001", "010", "011"], ColoursOfChange = ["00011", "00000100", "00000011", "0000011"];

    /// <summary>Which of the four blocks of brightness have more than a mean.</summary>
    public static readonly string[] Lights =
        ["0011", "00101", "00100", "1001", "00011", "0111", "000010", "1011", "00010", "000011", "0101", "1010", "0100", "1000", "0110", "11"];

    /// <summary>How many bits a mean's difference has.</summary>
    public static readonly string[] LightMeans = ["011", "11", "10", "010", "001", "0001", "00001", "000001", "0000001"],
        ColourMeans = ["11", "10", "01", "001", "0001", "00001", "000001", "0000001", "00000001"];

    // A line for each number of silent waves before this one; in it, one code for each strength.
    static readonly string[] between =
    [
        "10 110 1111 01101 01100 010101 010011 010010 0010111 00011111 00011110 00011101 000100101 000100100 000100011 000100001 0000100001 0000100000 0000001111 0000001110 00000000111 00000000110 00000100000 00000100001 000001010000 000001010001 000001010010",
        "1110 010100 0010110 00011100 000100000 000011111 0000001101 00000100010 000001010011 000001010101",
        "01011 0010101 000011110 0000001100 000001010110",
        "010001 00011011 000011101 0000001011",
        "010000 000100010 0000001010",
        "001101 000011100 0000001000",
        "0010010 000011011 000001010100",
        "0010100 000011010 000001010111",
        "00011001 0000001001",
        "00011000 00000100011",
        "00010111",
        "000011001",
        "000011000",
        "0000000111",
        "000001011000",
    ];

    static readonly string[] last =
    [
        "0111 001100 00010110 000010111 0000000110 00000000101 00000000100 000001011001",
        "001111 000010110 0000000101",
        "001110 0000000100",
        "0010001 00000100100",
        "0010000 00000100101",
        "0010011 000001011010",
        "00010101 000001011011",
        "00010100",
        "00010011",
        "00011010",
        "000010101",
        "000010100",
        "000010011",
        "000010010",
        "000010001",
        "00000100110",
        "00000100111",
        "000001011100",
        "000001011101",
        "000001011110",
        "000001011111",
    ];

    /// <summary>Waves by whether they are the block's last, the silent ones before them, and their strength. Rare ones are written out.</summary>
    public static readonly Dictionary<(bool IsLast, int Run, int Strength), (int Code, int Length)> Waves =
        (from table in new[] { (Lines: between, IsLast: false), (Lines: last, IsLast: true) }
         from line in table.Lines.Index()
         from code in line.Item.Split(' ').Index()
         select ((table.IsLast, line.Index, code.Index + 1), (Convert.ToInt32(code.Item, 2), code.Item.Length))).ToDictionary();
}
