/*
 * Shows the on-screen keyboard with a greeting typed through its own keys, then turns it to the
 * page that the state names.
 */
namespace Tolvix.Game;

static class KeyboardEntries
{
    [GalleryEntry("keyboard", "letters", "numbers", "symbols")]
    static void Show(SceneObject stage, string state)
    {
        Templates.Instantiate("NightScene", stage);
        SampleApp.Open();
        var input = Templates.Instantiate("SampleKeyboard", stage).GetInChildren<TextInput>()!;
        SampleApp.OpenUI(stage);
        var keyboard = stage.GetInChildren<UICustomKeyboard>()!;
        keyboard.Show(SampleApp.Language, input);
        // The Vietnamese keys follow Telex, where f and j are tone marks: "chafo bajn" spells
        // "chào bạn".
        foreach (var key in (SampleApp.Language == Language.Vietnamese ? "caps c caps h a f o space b a j n" : "caps h caps e l l o").Split(' ')) Press(key);
        if (state != "letters") Press("123");
        // The symbols are reached from the numbers page, so "123" has to be pressed first.
        if (state == "symbols") Press("#+=");

        // A key that the current page lacks is skipped silently.
        void Press(string key) => keyboard.KeyboardPanel.Find(key)?.Get<Button>()!.Click();
    }
}
