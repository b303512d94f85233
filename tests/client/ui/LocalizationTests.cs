/*
 * Checks how texts are looked up, and how the language is changed, stored and restored. The test
 * class is itself the provider of the texts: it answers downloads at once, or holds them back
 * while slow is set. Choose sets the wanted language, applies it and plays until the change is
 * done, which the lookups in a certain language depend on.
 */
namespace Tolvix.Tests;

public sealed class LocalizationTests : ClientTest, ILocalizationConfigProvider
{
    readonly TestStore store = new(new TestDatabase());
    readonly LocalizationManager manager;
    AsyncAction<ILocalizationText[]>? slow;

    public LocalizationTests()
    {
        App.Serve<ILocalizationConfigProvider>(this);
        App.Serve<ILocalBaseStore>(store);
        App.Serve<ISystemInfo>(new EngineSystemInfo());
        manager = new SceneObject("texts").Add<LocalizationManager>();
    }

    [Fact]
    public void A_text_is_never_missing()
    {
        Assert.Equal("SOME_KEY", manager.Get("SOME_KEY"));
        Choose(Language.English_Us);
        Assert.Equal("Hello Na", manager.Get("HELLO", "Na"));
        Assert.Equal("Hello {0}", manager.Get("HELLO"));
        // For an unknown key the values are joined to it with underscores. The key is not used as
        // a format, where {2} would ask for a third value and fail.
        Assert.Equal("{2}_1_2", manager.Get("{2}", 1, 2));
        Assert.False(manager.TryGet("SOME_KEY", out _));
        // The provider sends TWICE two times; the first text wins, and the second must not cause
        // an error.
        Assert.Equal("first", manager.Get("TWICE"));
        Assert.Equal(("1.25M", "1,200"), (Utils.FormatMoneyBKM(1_250_000), Utils.FormatNumber(1200)));
        Choose(Language.Vietnamese);
        Assert.Equal(("1,25M", "1.200"), (Utils.FormatMoneyBKM(1_250_000), Utils.FormatNumber(1200)));
    }

    [Theory]
    [InlineData(5, Language.Vietnamese)]
    [InlineData(0, null)]
    [InlineData(9, null)]
    [InlineData(-1, null)]
    public void The_last_language_comes_back(long stored, Language? expected)
    {
        store.CurrentLanguage.Value = stored;
        manager.OnLanguageChanged += _ => Assert.Fail("Nothing has changed");
        var restore = manager.RestoreLastSetting();
        PlayUntil(() => restore.IsDone);
        Assert.Equal(expected ?? manager.GetDefaultLanguage(), manager.CurrentLanguage);
        // A number that stands for no usable language, such as 0, 9 or -1, is replaced in the
        // store by the default. Restoring does not count as a change, so the event must stay
        // silent.
        Assert.Equal((long)manager.CurrentLanguage, store.CurrentLanguage.Value);
    }

    [Fact]
    public void A_language_changes_once_its_texts_are_there()
    {
        Choose(Language.English_Us);
        // While this action is open the download hangs, which keeps the change under way for the
        // checks below.
        slow = new AsyncAction<ILocalizationText[]>();
        manager.CurrentLanguage = Language.Vietnamese;
        var change = manager.ApplyChanged();
        // A second change is turned down at once while the first still waits, and an error is
        // logged for it.
        Assert.False(manager.ApplyChanged().IsSuccess);
        ExpectError("Current busy");
        Play(1);
        // Setting the property only states a wish: until the texts arrive, it still reads as the
        // old language.
        Assert.Equal(Language.English_Us, manager.CurrentLanguage);
        slow.Invoke(true, "OK", TextsIn(Language.Vietnamese));
        PlayUntil(() => change.IsDone);
        Assert.Equal(("Chào Na", 5), (manager.Get("HELLO", "Na"), store.CurrentLanguage.Value));
        // With nothing left to change, applying succeeds at once.
        Assert.True(manager.ApplyChanged().IsSuccess);
    }

    [Fact]
    public void A_template_names_the_key_of_its_text()
    {
        Templates.Add("Greeting", "test", """<Text key="HELLO" parameters="Na"/>""");
        Choose(Language.Vietnamese);
        var greeting = Templates.Instantiate("Greeting");
        Assert.Equal("Chào Na", greeting.Get<Label>()!.Text);
        greeting.SetActive(false);
        Choose(Language.English_Us);
        // The label was switched off during the change and must catch up when it comes back.
        greeting.SetActive(true);
        Assert.Equal("Hello Na", greeting.Get<Label>()!.Text);
        Templates.Remove("Greeting");
    }

    public AsyncAction<ILocalizationText[]> DownloadLanguagePackage(Language language) =>
        slow ?? AsyncAction<ILocalizationText[]>.FromResult(true, TextsIn(language));

    public ILocalizationText[] GetMinimalLanguagePackage(Language language) => TextsIn(language);

    static ILocalizationText[] TextsIn(Language language) =>
        [new Text("HELLO", language == Language.Vietnamese ? "Chào {0}" : "Hello {0}"), new Text("TWICE", "first"), new Text("TWICE", "second")];

    void Choose(Language language)
    {
        manager.CurrentLanguage = language;
        var change = manager.ApplyChanged();
        PlayUntil(() => change.IsDone);
    }

    sealed record Text(string Key, string? Value) : ILocalizationText
    {
        /// <summary>
        /// The record cannot have a member with its own name, so the text is kept in Value and
        /// handed out through the interface.
        /// </summary>
        string? ILocalizationText.Text => Value;
    }
}
