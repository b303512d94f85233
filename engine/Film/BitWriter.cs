namespace Tolvix.Engine;

/// <summary>Writes numbers of any length one after the other, the highest bit first.</summary>
sealed class BitWriter
{
    readonly MemoryStream bytes = new();
    int held;
    int count;

    public void Write(int value, int length)
    {
        for (var bit = length - 1; bit >= 0; bit--)
        {
            held = held << 1 | (value >> bit & 1);
            if (++count < 8) continue;
            bytes.WriteByte((byte)held);
            (held, count) = (0, 0);
        }
    }

    /// <summary>The code is written as people read it: "0011".</summary>
    public void Write(string code)
    {
        foreach (var bit in code) Write(bit - '0', 1);
    }

    /// <summary>Fills up the last byte in a way that no reader takes for content.</summary>
    public void Align()
    {
        Write(0, 1);
        while (count > 0) Write(1, 1);
    }

    public byte[] Take()
    {
        var written = bytes.ToArray();
        bytes.SetLength(0);
        return written;
    }
}
