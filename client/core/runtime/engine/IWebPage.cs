namespace Vostrel.Core.Engine;

/// <summary>
/// What a web page does for a program that runs inside it. It answers a request later, with the request's id. Outside a
/// page nothing is supported.
/// </summary>
public interface IWebPage
{
    void SaveToIndexedDB(string id, string key, string value) => throw new NotSupportedException();
    void LoadFromIndexedDB(string id, string key) => throw new NotSupportedException();
    void GetDeviceDPI(string id) => throw new NotSupportedException();
    void InitInputWebgl() => throw new NotSupportedException();
    void GetCanvasSize(string id) => throw new NotSupportedException();
    void CopyToClipboard(string text) => throw new NotSupportedException();
    void PasteFromClipboard(string id) => throw new NotSupportedException();
}
