namespace Tolvix.Engine;

/// <summary>A pack on its way.</summary>
public sealed class AssetPackLoad : IWaitable
{
    public float Progress { get; internal set; }

    public bool IsDone { get; private set; }

    /// <summary>Null while it is read, and when that failed.</summary>
    public AssetPack? Pack { get; private set; }

    /// <summary>What is wrong with the file.</summary>
    public string? Error { get; private set; }

    internal async void Run(Task<AssetPack> reading)
    {
        try
        {
            var pack = await reading;
            pack.Open();
            Pack = pack;
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException or ArgumentException)
        {
            Error = $"The asset pack can't be read: {exception.Message}";
            Log.Error(Error);
        }
        IsDone = true;
    }
}
