using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;
using SkiaSharp;

namespace Tolvix.Engine;

/// <summary>Films what the window shows, without its sound, into an MP4 file. Another thread packs the pictures; one that it has no time for is left out.</summary>
public sealed class Film
{
    const int Square = 16;
    const int LargestWidth = 1280;
    const int SecondsBetweenWholes = 5;

    readonly BlockingCollection<(byte[] Pixels, int Width, int Height, int Tick)> waiting = [];
    readonly ConcurrentBag<byte[]> free = [new byte[0], new byte[0], new byte[0]];
    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly int width, height, rate;
    readonly Task work;
    int lastTick = -1;

    /// <param name="width">Of the window, in pixels. The film is no larger than people need.</param>
    /// <param name="rate">The most pictures a second.</param>
    /// <exception cref="IOException">There can be no such file.</exception>
    public Film(string path, int width, int height, int rate)
    {
        var scale = Math.Min(1, LargestWidth / (float)width);
        (this.width, this.height, this.rate) = (Fit(width * scale), Fit(height * scale), rate);
        var encoder = new FilmEncoder(this.width, this.height, rate);
        var file = new FilmFile(path, this.width, this.height, rate, encoder.Header);
        work = Task.Run(() => Pack(encoder, file));

        static int Fit(float length) => Math.Max(Square, (int)length / Square * Square);
    }

    /// <summary>The one for which the window is filmed now.</summary>
    public static Film? Current { get; set; }

    /// <summary>Finishes the file. False when something went wrong with it.</summary>
    public bool Stop()
    {
        waiting.CompleteAdding();
        try
        {
            work.Wait();
            return lastTick >= 0;
        }
        catch (AggregateException exception)
        {
            Log.Exception(exception.InnerException!, "The film can't be written");
            return false;
        }
    }

    /// <summary>To be called when the window has been drawn.</summary>
    internal void Take(GraphicsDevice device, int width, int height)
    {
        if (!IsDue || !free.TryTake(out var pixels)) return;
        if (pixels.Length != width * height * 4) pixels = new byte[width * height * 4];
        device.GetBackBufferData(pixels);
        Add(pixels, width, height);
    }

    internal void Add(byte[] pixels, int width, int height)
    {
        lastTick = Now;
        waiting.Add((pixels, width, height, lastTick));
    }

    int Now => (int)(clock.Elapsed.TotalSeconds * rate);

    bool IsDue => Now > lastTick && !work.IsCompleted;

    void Pack(FilmEncoder encoder, FilmFile file)
    {
        using var closing = file;
        var picture = new byte[width * height * 4];
        var nextWhole = 0;
        foreach (var (pixels, itsWidth, itsHeight, tick) in waiting.GetConsumingEnumerable())
        {
            Scale(pixels, itsWidth, itsHeight, picture);
            free.Add(pixels);
            var isWhole = tick >= nextWhole;
            if (isWhole) nextWhole = tick + SecondsBetweenWholes * rate;
            file.Add(encoder.Encode(picture, tick, isWhole), tick, isWhole);
        }
        file.Close(Math.Max(Now, lastTick + 1));
    }

    /// <summary>The window may have got another shape since the beginning.</summary>
    void Scale(byte[] pixels, int itsWidth, int itsHeight, byte[] picture)
    {
        var (from, to) = (GCHandle.Alloc(pixels, GCHandleType.Pinned), GCHandle.Alloc(picture, GCHandleType.Pinned));
        try
        {
            using var image = SKImage.FromPixels(Info(itsWidth, itsHeight), from.AddrOfPinnedObject(), itsWidth * 4);
            using var surface = SKSurface.Create(Info(width, height), to.AddrOfPinnedObject(), width * 4);
            var scale = Math.Min(width / (float)itsWidth, height / (float)itsHeight);
            // Cut sides are not seen, thin black bars are.
            if (Math.Max(width - itsWidth * scale, height - itsHeight * scale) < Square) scale = Math.Max(width / (float)itsWidth, height / (float)itsHeight);
            surface.Canvas.Clear(SKColors.Black);
            surface.Canvas.DrawImage(image, SKRect.Create((width - itsWidth * scale) / 2, (height - itsHeight * scale) / 2, itsWidth * scale, itsHeight * scale), new SKSamplingOptions(SKFilterMode.Linear));
        }
        finally
        {
            from.Free();
            to.Free();
        }

        static SKImageInfo Info(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque);
    }
}
