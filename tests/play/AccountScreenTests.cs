/*
 * Plays through the account screens as a user would, finding buttons, fields and texts by their
 * object names. Each test is one long journey in which a step relies on the screen the step before
 * has left, so steps can't be reordered or dropped on their own. Live waits until a condition
 * holds, which is needed wherever an answer from the server has to arrive first. Launch must come
 * before everything else, and the player's id shows whether a later sign-in found the same account
 * or a new one.
 */
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Tests;

/// <summary>How players sign in, come back and go, on the screens of the real program.</summary>
public sealed class AccountScreenTests : ProgramTest
{
    [Fact]
    public void An_account_is_linked_by_the_code_from_the_mail_found_again_renewed_and_deleted()
    {
        Launch();
        EnterAsGuest();
        var player = AccountData.I.UserId;

        Open<SettingController>();
        Do("@[Button] Vostrel");
        // Fill takes pairs of field and text. The address lacks its @ and the passwords differ
        // only in case, so exactly two of the four fields must complain.
        Fill("UserName", "minhanh", "Email", "minh.example.com", "Password", "sixsix", "PasswordRetype", "SixSix");
        Do("@[Button] Accept");
        Assert.Equal(("", "This doesn't look like an email address.", "", "The two passwords are not the same."),
            (Read("@[Text] UserNameError"), Read("@[Text] EmailError"), Read("@[Text] PasswordError"), Read("@[Text] PasswordRetypeError")));
        // Name and password are not typed again, so the form has to keep them after a refusal.
        Fill("Email", "minh@example.com", "PasswordRetype", "sixsix");
        Do("@[Button] Accept");
        Fill("Code", "nonsense");
        Do("@[Button] Accept");
        Live(() => Read("@[Text] CodeError") == "This code is wrong.");
        // No code is typed after this, yet Accept succeeds: pressing Letter has to put the right
        // code into the field as well as clear the error.
        Do("Letter");
        Assert.Equal("", Read("@[Text] CodeError"));
        Do("@[Button] Accept");
        Do("Ok");
        Live(() => StateOf("Vostrel") == "@[State] Verify");

        Do("@[Button] Logout");
        Do("Yes");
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

        Fill("UserName", "minhanh", "Password", "sixsix");
        Do("@[Button] Accept");
        Live(() => Read("@[Text] PasswordError") == "The name or the password is wrong.");
        Fill("Password", "better one");
        Do("@[Button] Accept");
        ReturnToLobby();
        // The same id proves that the name and new password lead back to the account that began as
        // a guest.
        Assert.Equal(player, AccountData.I.UserId);

        Open<SettingController>();
        Do("Delete");
        Do("@[Button] OK");
        Live(() => Sees("@[Button] Device"));
        Do("@[Button] Vostrel");
        Live(() => Sees("@[Input] UserName"));
        // The password typed before must not still stand in the form after the account is gone.
        Assert.Equal("", Field("Password").Text);
        Fill("UserName", "minhanh", "Password", "better one");
        Do("@[Button] Accept");
        // Whatever the message says, the deleted account must not open.
        Live(() => Read("@[Text] PasswordError") != "");
        Press(Keys.Escape);
        Do("@[Button] Device");
        ReturnToLobby();
        Assert.NotEqual(player, AccountData.I.UserId);
    }

    [Fact]
    public void A_provider_may_be_left_again_and_its_account_is_shown_as_linked()
    {
        Launch();
        Do("@[Button] Yes");
        Do("@[Button] Google");
        Live(() => Sees("NewName"));
        // Leaving at the name question must not block the second try with the same provider.
        Press(Keys.Escape);
        Do("Ok");
        Do("@[Button] Google");
        Do("NewName");
        World.Input.Type("Minh");
        // The typed text is taken in by a step of the world, so it has to run before Confirm.
        World.Step();
        Do("Confirm");
        ReturnToLobby();
        Open<SettingController>();
        Assert.Equal(("@[State] Verify", "@[State] Normal"), (StateOf("Google"), StateOf("Facebook")));

        // No test opens a browser.
        Server.Tests.Faults.Refuse("api/auth/vostrel/tmp/1", ApiCode.ServerError);
        // The refused request has to end in a message with an Ok button.
        Do("AccountPage");
        Do("Ok");
    }

    [Fact]
    public void A_new_language_begins_the_game_anew()
    {
        Launch();
        EnterAsGuest();
        Open<SettingController>();
        Do("@[Toggle] Vietnamese");
        Do("No");
        // Answering No must turn both toggles back, as pressing one has already switched them.
        Live(() => See("@[Toggle] English").Get<Toggle>()!.IsOn && !See("@[Toggle] Vietnamese").Get<Toggle>()!.IsOn);
        Do("@[Toggle] Vietnamese");
        Do("Yes");
        ReturnToLobby();
        Open<SettingController>();
        Assert.Equal("Cài đặt", Read("@[Text] Title"));
    }

    /// <summary>
    /// Goes straight to the manager instead of through the menus, which works only after Launch has
    /// created it.
    /// </summary>
    static void Open<T>() where T : UIController => UIManager.I!.Show<T>();

    /// <summary>
    /// The button must carry a UIResolver; its current state tells whether the provider is linked.
    /// </summary>
    string? StateOf(string provider) => See($"@[Button] {provider}").Get<UIResolver>()!.State;
}
