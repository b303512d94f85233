/*
 * Deciphers a packed animation on a worker thread, then returns to the caller's context to make
 * textures and a scene object whose RTParser holds the sprites and skeleton. DeserializeData hands
 * out its result at once, and Read completes it later with the parser or a failure code. Read
 * disposes the textures if it fails; after a success the parser's sprites use them.
 */
using Microsoft.Xna.Framework.Graphics;

namespace Tolvix.Core;

/// <summary>Turns packed animations into skeletons that can be shown.</summary>
public sealed class RTReader : Component
{
    const string NoName = "RTReader: failed with invalid name";
    const string NoTexture = "RTReader: failed to create texture";
    const string Unreadable = "RTReader: exception when parse bytes.";
    const string Incomplete = "RTReader: invalid parameters.";
    const string NoSkeleton = "dummy";

    /// <summary>The packing tool must have used the same.</summary>
    public static string PassPhrase { get; set; } = "5b0f7c1e-83d4-4a6a-9c27-e1d06fb2a958";

    /// <param name="hideMetadata">The header that was kept beside the blob.</param>
    public AsyncAction<RTParser> DeserializeData(string name, byte[] bytes, string hideMetadata)
    {
        var result = new AsyncAction<RTParser>();
        Read(name, bytes, hideMetadata, result).Forget();
        return result;
    }

    public static byte[] S2K(string input) => AnimationBlob.Key(input);

    public static byte[] Deserialize(byte[] encryptedData, byte[] key) => AnimationBlob.Decipher(encryptedData, key);

    public static byte[] Serialize(byte[] data, byte[] key, byte[] iv) => AnimationBlob.Encipher(data, key, iv);

    async Task Read(string name, byte[] bytes, string header, AsyncAction<RTParser> result)
    {
        var textures = new Dictionary<string, Texture2D>();
        SceneObject? made = null;
        string? failure;
        try
        {
            // Copied before the worker starts, so a later change of PassPhrase can't affect this
            // reading.
            var passPhrase = PassPhrase;
            // Never done within the call, however fast: callers share a reading that is under way.
            var blob = await Task.Run(() => AnimationBlob.Read(bytes, header, passPhrase))
                .ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.ForceYielding);
            // The dictionary is filled in place, so textures made before a failure or an exception
            // still reach the disposal at the end.
            failure = MakeTextures(blob, textures);
            // A pack of pictures alone must carry "dummy" as its skeleton, because an empty text
            // is refused here; the parser then gets null for it.
            if (failure == null && (blob.Atlas == "" || blob.Skeleton == "" || textures.Count == 0)) failure = Incomplete;
            if (failure == null)
            {
                made = new SceneObject(GlobalApp.Resolve<IChecksum>().HashMd5String(name) ?? "", Host, false);
                var parser = made.Add<RTParser>();
                parser.Create(name, blob.Skeleton == NoSkeleton ? null : blob.Skeleton, blob.Atlas, textures);
                result.Invoke(true, "OK", parser);
                return;
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"The animation {name}");
            failure = Unreadable;
            // Create may have thrown halfway, for example on an atlas line that names a texture
            // the blob lacks.
            made?.Destroy();
        }
        foreach (var texture in textures.Values) texture.Dispose();
        result.WithCodeStr(failure).Invoke(false, failure);
    }

    static string? MakeTextures(AnimationBlob blob, Dictionary<string, Texture2D> textures)
    {
        foreach (var (name, image) in blob.Pictures)
        {
            if (name == "") return NoName;
            if (Pictures.ReadTexture(image) is not { } texture) return NoTexture;
            // The last picture of a name wins. The earlier one must leave the dictionary first,
            // since Add throws on a duplicate key.
            if (textures.Remove(name, out var earlier)) earlier.Dispose();
            textures.Add(name, texture);
        }
        return null;
    }
}
