namespace Tolvix.Core;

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

    // Signing in. The page answers by calling methods of who asked.
    void FacebookInit(string appId) => throw new NotSupportedException();
    void FacebookLogin() => throw new NotSupportedException();
    void FacebookLogout() => throw new NotSupportedException();
    void FbInstantLogin(string payload) => throw new NotSupportedException();
    void GoogleAuth_Login(string clientId) => throw new NotSupportedException();
    void GoogleAuth_Logout() => throw new NotSupportedException();

    // Rewarded videos of the page's host.
    void FBInstantAds_IsSupported(string id) => throw new NotSupportedException();
    void FBInstantAds_Initialize(string id, string placementId) => throw new NotSupportedException();
    void FBInstantAds_ShowRewarded(string id) => throw new NotSupportedException();
}
