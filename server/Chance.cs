using System.Security.Cryptography;

namespace Tolvix.Server;

/// <summary>
/// Chance that nobody can foretell, however many cards and prizes he has seen. It comes from the system's own source, and any
/// number of threads may use it.
/// </summary>
sealed class Chance : Random
{
    /// <summary>With a seed it repeats itself instead.</summary>
    public static Random From(int? seed) => seed is { } known ? new Random(known) : new Chance();

    public override int Next() => Next(int.MaxValue);

    public override int Next(int maxValue) => Next(0, maxValue);

    public override int Next(int minValue, int maxValue) => minValue == maxValue ? minValue : RandomNumberGenerator.GetInt32(minValue, maxValue);

    public override void NextBytes(byte[] buffer) => NextBytes(buffer.AsSpan());

    public override void NextBytes(Span<byte> buffer) => RandomNumberGenerator.Fill(buffer);

    public override double NextDouble() => Sample();

    /// <summary>As many bits as a number between 0 and 1 has.</summary>
    protected override double Sample()
    {
        Span<byte> bytes = stackalloc byte[sizeof(ulong)];
        RandomNumberGenerator.Fill(bytes);
        return (BitConverter.ToUInt64(bytes) >> 11) * (1.0 / (1UL << 53));
    }
}
