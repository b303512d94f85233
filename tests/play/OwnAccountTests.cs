/*
 * Plays one account's whole life through the screens of the running program, against its test
 * server. A guest links a name, a mail address and a password, signs out, sets a new password by
 * mail, signs in with it and finally deletes the account. The steps build on each other, so a step
 * that fails stops those after it. The player's id, taken at the start, must still be there after
 * the new sign-in and gone after the deletion.
 */
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Tests;

/// <summary>A player's own account, from its creation in the settings to its end.</summary>
public sealed class OwnAccountTests : ProgramTest
{
    [Fact]
    public void An_account_is_linked_by_the_code_from_the_mail_found_again_renewed_and_deleted()
    {
        Launch();
        EnterAsGuest();
        var player = AccountData.I.UserId;

        Open<SettingController>();
        Do("@[Button] Vostrel");
        Fill("UserName", "minhanh", "Email", "minh.example.com", "Password", "sixsix", "PasswordRetype", "SixSix");
        Do("@[Button] Accept");
        // The empty strings show that the name and the six-letter password pass. "SixSix" differs
        // from "sixsix" in case alone and is still refused.
        Assert.Equal(("", "This doesn't look like an email address.", "", "The two passwords are not the same."),
            (Read("@[Text] UserNameError"), Read("@[Text] EmailError"), Read("@[Text] PasswordError"), Read("@[Text] PasswordRetypeError")));
        // Just the two refused fields are written again, so the form has to keep the others.
        Fill("Email", "minh@example.com", "PasswordRetype", "sixsix");
        Do("@[Button] Accept");
        Fill("Code", "nonsense");
        Do("@[Button] Accept");
        Live(() => Read("@[Text] CodeError") == "This code is not right.");
        // No code is typed after this press, yet Accept succeeds, so the right code has to come by
        // way of the letter.
        Do("Letter");
        Do("@[Button] Accept");
        Do("Ok");
        Live(() => See("@[Button] Vostrel").Get<UIResolver>()!.State == "@[State] Verify");

        Do("@[Button] Logout");
        Do("Ok");
        Live(() => Sees("@[Button] Device"));
        Do("@[Button] Vostrel");
        Do("@[Button] ForgotPassword");
        Fill("Email", "minh@example.com");
        Press(Keys.Enter);
        Do("Letter");
        Do("@[Button] Accept");
        Live(() => Sees("@[Input] PasswordRetype"));
        Fill("Password", "better one", "PasswordRetype", "better one");
        Do("@[Button] Accept");
        Do("Ok");

        // The old password has to fail first, which shows that the new one replaced it.
        Fill("UserName", "minhanh", "Password", "sixsix");
        Do("@[Button] Accept");
        Live(() => Read("@[Text] PasswordError") == "The name or the password is not right.");
        Fill("Password", "better one");
        Do("@[Button] Accept");
        Do("Touch");
        Live(() => LobbyController.I.Exists());
        Assert.Equal(player, AccountData.I.UserId);

        Open<SettingController>();
        Do("Delete");
        Do("@[Button] OK");
        Live(() => Sees("@[Button] Device"));
        Do("@[Button] Vostrel");
        Live(() => Sees("@[Input] UserName"));
        Assert.Equal("", Field("Password").Text);
        Fill("UserName", "minhanh", "Password", "better one");
        Do("@[Button] Accept");
        Live(() => Read("@[Text] PasswordError") != "");
        Press(Keys.Escape);
        Do("@[Button] Device");
        Do("Touch");
        Live(() => LobbyController.I.Exists());
        Assert.NotEqual(player, AccountData.I.UserId);
    }

    static void Open<T>() where T : UIController => UIManager.I!.Show<T>();

    TextInput Field(string name) => See($"@[Input] {name}").Get<TextInput>()!;

    /// <summary>Names of fields, each with what to write into it.</summary>
    void Fill(params string[] namesAndTexts)
    {
        foreach (var pair in namesAndTexts.Chunk(2))
        {
            // The press comes first so that the typed keys reach this field, and the step lets
            // them arrive before the next field is pressed. An odd number of strings would fail at
            // pair[1], since the last chunk then holds one string.
            Do($"@[Input] {pair[0]}");
            Field(pair[0]).SetWithoutNotify("");
            World.Input.Type(pair[1]);
            World.Step();
        }
    }
}
