namespace Tolvix.Core;

/// <summary>Stands in for the system's share sheet, which desktops lack: the link is copied, to be sent to anybody.</summary>
public static class NativeShare
{
    public static void Share(string url)
    {
        Utils.CopyToClipboard(url);
        UIToast.I?.Show_LOC("SHARE_LINK_COPIED");
    }
}
