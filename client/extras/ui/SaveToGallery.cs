/*
 * Checks the picture and its name, then writes a PNG file. A refused argument, a failed write or a
 * missing permission is logged and answered with false instead of an exception.
 */
using Microsoft.Xna.Framework.Graphics;

namespace Tolvix.Extras;

/// <summary>Keeps pictures where people look for them.</summary>
public static class SaveToGallery
{
    /// <summary>Writes "MyGame/NAME.png" into the user's folder of pictures. Tells whether that worked.</summary>
    public static bool SaveImage(Texture2D? texture, string fileNameWithoutExtension)
    {
        if (texture == null)
        {
            Log.Error("No texture found!");
            return false;
        }
        // The name must be a single path segment: "a/b" holds a separator and is refused before a
        // folder is made.
        if (fileNameWithoutExtension == "" || fileNameWithoutExtension.AsSpan().IndexOfAny(Path.GetInvalidFileNameChars()) >= 0)
        {
            Log.Error($"\"{fileNameWithoutExtension}\" is no name for a picture");
            return false;
        }
        try
        {
            var folder = Directory.CreateDirectory(Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.Create), "MyGame"));
            var path = Path.Combine(folder.FullName, $"{fileNameWithoutExtension}.png");
            // Create empties a file that is already there, so a second picture with the same name
            // replaces the first.
            using var file = File.Create(path);
            texture.SaveAsPng(file, texture.Width, texture.Height);
            Log.Info($"Image saved: {path}");
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Exception(exception, "A picture can't be saved");
            return false;
        }
    }
}
