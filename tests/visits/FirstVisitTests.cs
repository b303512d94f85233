/*
 * Follows a guest who changes the language, registers, logs out and logs in again, with the server
 * in a process of its own. The theory runs once undisturbed and once with the server killed and
 * started again after the change of language. Both runs must end with the same player and the same
 * gold.
 */
using System.Text.RegularExpressions;

namespace Tolvix.Tests;

/// <summary>What a new player does on the first evening, from the first picture to the own account.</summary>
public sealed class FirstVisitTests : ServerProcessTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_guest_changes_the_language_gets_an_account_leaves_and_comes_back(bool isServerKilled)
    {
        Process.Start();
        Launch();
        EnterAsGuest();
        // Kept from the time as a guest, to show at the end that the registered account is the
        // same player and not a new one.
        var player = AccountData.I.UserId;
        var gold = (long)AccountData.I.Gold;

        Do("@[Button] Setting");
        Do("@[Toggle] Vietnamese");
        Do("Yes");
        ReturnToLobby();
        if (isServerKilled)
        {
            Process.Kill();
            Process.Start();
            Live(() => Reconnector.I!.IsReconnecting);
            Live(() => !Reconnector.I!.IsReconnecting);
        }

        Do("@[Button] Setting");
        Assert.Equal("Cài đặt", Read("@[Text] Title"));
        Do("@[Button] Vostrel");
        Fill("UserName", "minhanh", "Email", "minh@example.com", "Password", "sixsix", "PasswordRetype", "sixsix");
        Do("@[Button] Accept");
        // The code is the first run of six digits in the mail, which is sent only after the form
        // above is accepted.
        Fill("Code", Regex.Match(Process.ReadMail(), @"\d{6}").Value);
        Do("@[Button] Accept");
        Do("Ok");

        Do("@[Button] Logout");
        Do("Yes");
        Live(() => Sees("@[Button] Device"));
        Do("@[Button] Vostrel");
        Fill("UserName", "minhanh", "Password", "sixsix");
        Do("@[Button] Accept");
        ReturnToLobby();
        Assert.Equal((player, gold), (AccountData.I.UserId, (long)AccountData.I.Gold));
    }
}
