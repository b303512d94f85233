/*
 * Puts single screens on show in a gallery, one static method for each GalleryEntry: each opens
 * the sample app and fills the given stage. The three entries besides the ad also lay NightScene
 * on the stage before their dialog or panel.
 */
namespace Tolvix.Game;

/// <summary>The pages that stand in for other companies'.</summary>
static class StandInsEntries
{
    [GalleryEntry("ads-video")]
    static void ShowVideo(SceneObject stage)
    {
        SampleApp.Open();
        AdsVideo.Open(stage);
    }

    [GalleryEntry("store-review")]
    static void ShowReview(SceneObject stage)
    {
        SampleApp.Open();
        Templates.Instantiate("NightScene", stage);
        ReviewDialog.Ask(stage);
    }

    [GalleryEntry("provider-sign-in", "known", "first")]
    static void ShowProvider(SceneObject stage, string state)
    {
        SampleApp.Open();
        Templates.Instantiate("NightScene", stage);
        // "known" passes two names; another state, such as "first", passes an empty list.
        ProviderDialog.Open(stage, LoginProviderType.Google, state == "known" ? ["Minh Anh", "Linh Chi"] : []);
    }

    [GalleryEntry("web-page")]
    static void ShowWebPage(SceneObject stage)
    {
        Templates.Instantiate("NightScene", stage);
        SampleApp.Open();
        Templates.Instantiate(nameof(UIWebViewPanel), stage).Get<UIWebViewPanel>()!.Show("http://localhost/news");
    }
}
