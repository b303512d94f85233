namespace Tolvix.Core;

/// <summary>How a platform's recorder packs its pictures.</summary>
public enum VideoEncoder { DEFAULT, H263, H264, MPEG_4_SP, VP8, HEVC }

[Authored]
public sealed class ScreenRecordConfig
{
    public string folderName = "TolvixCapture";
    public bool isAudioRecording = true;

    /// <summary>Bits a second.</summary>
    public int bitrate = 5242880;

    public int fps = 30;
    public int videoRotation;
    public VideoEncoder videoEncoder = VideoEncoder.H264;
}
