/*
 * Checks how Vietnamese text grows out of plain letters, and how the keyboard on the screen writes
 * into a text field. Letters are first folded through Telex.Type alone, then clicked one by one on
 * the sample keyboard, and at last mixed with real key presses. The panel and the language are
 * reached through shared instances, so a test sets the language or passes it to Show before it
 * types.
 */
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Tests;

public sealed class KeyboardTests : UITest
{
    /// <summary>
    /// Telex.Type gets the text so far and one more key. A key too many takes its mark back: caaan
    /// goes through câ to caa and ends as caan, lass ends as las, and z strips the tone from cá.
    /// </summary>
    [Theory]
    [InlineData("chaof banj", "chào bạn")]
    [InlineData("Nguyeenx Thij Hoaf", "Nguyễn Thị Hoà")]
    [InlineData("dduwowngf quaanf gias", "đường quần giá")]
    [InlineData("tieens leen mieenf nam", "tiến lên miền nam")]
    [InlineData("quys khuya truwowngf thuyr", "quý khuya trường thuỷ")]
    [InlineData("muaf toois", "mùa tối")]
    [InlineData("thuowr huow thuongw dduwowcj huowng", "thuở huơ thương được hương")]
    [InlineData("caaan lass casz ddd", "caan las ca dd")]
    [InlineData("vowis nuwowcs ngoaif giuwowngf", "với nước ngoài giường")]
    public void VietnameseComesFromPlainLetters(string keys, string text) =>
        Assert.Equal(text, keys.Aggregate("", Telex.Type));

    /// <summary>As a player without keys, in either language.</summary>
    [Theory]
    [InlineData(Language.English_Us, "a caps b caps space s a a s 123 7 #+= € ABC backspace", "aB saas7")]
    [InlineData(Language.Vietnamese, "caps l caps a space d d 123 5", "La đ5")]
    [InlineData(Language.Vietnamese, "language a a language a s", "aấ")]
    public void KeysOnTheScreenWriteIntoTheField(Language language, string keys, string text)
    {
        var field = Templates.Instantiate("SampleKeyboard").GetInChildren<TextInput>()!;
        LocalizationManager.I!.CurrentLanguage = language;
        LocalizationManager.I.ApplyChanged(true);
        UICustomKeyboard.IsWanted = true;
        field.Text = "old";
        World.Step();
        var ended = new List<string>();
        field.EditEnded += ended.Add;

        field.Focus();
        Play(0.1);
        Assert.Equal("", field.Text);
        // In the last case the first language key leaves Vietnamese, so a a stays aa. After the
        // second one the next a joins the letter before it to give aâ, and s adds the tone: aấ.
        foreach (var key in keys.Split(' ')) Click(key);
        Assert.Equal(text, field.Text);
        Assert.Empty(ended);

        Click("return");
        Assert.Equal([text], ended);
        Assert.False(UICustomKeyboard.I!.KeyboardPanel.ActiveSelf);
    }

    [Fact]
    public void RealKeysWorkBesideIt()
    {
        var field = Templates.Instantiate("SampleKeyboard").GetInChildren<TextInput>()!;
        World.Step();
        UICustomKeyboard.I!.Show(Language.English_Us, field);
        Click("a");
        World.Input.Type("b");
        World.Step();
        Click("c");
        Assert.Equal("abc", field.Text);
        field.Kind = TextInputKind.WholeNumber;
        Click("d");
        Assert.Equal("abc", field.Text);

        Press(Keys.Escape);
        Assert.False(UICustomKeyboard.I.KeyboardPanel.ActiveSelf);
        Assert.False(field.HasFocus);
    }
}
