/*
 * Puts the news and mail screens on a gallery stage with sample content. The news entry opens its
 * screen first and fills the web panel from a page in the assets; the mail entry builds its
 * letters and serves them before the screen opens and asks for them.
 */
using System.Globalization;

namespace Tolvix.Game;

static class MailEntries
{
    [GalleryEntry("news")]
    static void ShowNews(SceneObject stage)
    {
        SampleServer.SignIn();
        Read(SampleApp.Show<NewsController>(stage).Host.GetInChildren<UIWebViewPanel>(true)!).Forget();
    }

    /// <summary>There is no server to ask for the page.</summary>
    static async Task Read(UIWebViewPanel panel)
    {
        while (panel.Address.Text == "") await World.Current.NextFrame();
        // The page comes in two languages, so whatever isn't US English reads the Vietnamese one.
        var language = LocalizationManager.I!.CurrentLanguage == Language.English_Us ? "en" : "vi";
        panel.Show(WebPage.Parse(File.ReadAllText(Assets.PathOf("pages/news.html")), language));
    }

    [GalleryEntry("mail", "letters", "reading", "empty")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        // The shop letter has the number 22 as its content, which the list cell takes as a shop id
        // and turns into MAIL_SHOP_TITLE_22.
        UserMail[] mails =
        [
            Letter(0.6, "system", "MAIL_SEASON_TITLE", "MAIL_SEASON_CONTENT", (ItemIds.Gold, 50_000), (ItemIds.Vora, 30), (8004, 1)),
            Letter(2.2, "instant", "MAIL_WELCOME_TITLE", "MAIL_WELCOME_CONTENT", (ItemIds.Gold, 20_000)),
            Letter(5.7, "shop", "22", "22", (ItemIds.Gold, 200_000), (1010080, 1)),
            Letter(27, "instant", "MAIL_SHOP_TITLE_21", "MAIL_SHOP_CONTENT_21", (ItemIds.Vora, 50)),
            Letter(56, "system", "MAIL_WELCOME_TITLE", "MAIL_WELCOME_CONTENT"),
        ];
        // Has to come before Show, because MailController requests this list once it has appeared.
        SampleServer.Serve("api/me/mail", new UserMailResponse { items = state == "empty" ? [] : mails });
        SampleApp.Show<MailController>(stage);
        if (state == "reading") UIManager.I!.Show<MailDetailController>(dataContext: mails[0]);
    }

    /// <summary>
    /// SENDER_SYS gets the letter past the filter of SystemMailPanel, and status "read" lets the
    /// cell open it without a request to mark it. The age counts back from the game's ITime clock,
    /// the one the cell measures with.
    /// </summary>
    static UserMail Letter(double hoursAgo, string source, string title, string content, params (int Id, long Quantity)[] items) => new()
    {
        id = title, senderId = ChatModel.SENDER_SYS, title = title, content = content, source = source, status = "read",
        createTime = DateTimeOffset.FromUnixTimeMilliseconds(GlobalApp.Resolve<ITime>().Timestamp).AddHours(-hoursAgo).ToString("O", CultureInfo.InvariantCulture),
        items = [.. items.Select(static item => new UserMailItem { id = item.Id, quantity = item.Quantity })],
    };
}
