using System.Diagnostics;
using Microsoft.Xna.Framework.Input;

/// <summary>
/// Plays in a program that runs by itself: .NET loads this into it when DOTNET_STARTUP_HOOKS names this file. It signs in
/// as a guest, says on the console when it sees what, and ends the program in the lobby.
/// </summary>
static class StartupHook
{
    static readonly string[] buttons = ["@[Button] Yes", "@[Button] Device", "Touch"];

    public static void Initialize() => new Thread(Join) { IsBackground = true }.Start();

    static void Join()
    {
        while (!World.HasCurrent) Thread.Sleep(1);
        World.Current.Post(Play);
    }

    static async void Play()
    {
        for (string? pressed = null; !LobbyController.I.Exists() || LoadingView.I!.IsActiveAndLoading(); await World.Current.NextFrame())
        {
            if (UIManager.I is not { } screens || screens.IsUIWaitingActive() || Find() is not { } button) continue;
            if (button.Host.Name != pressed) Say(pressed = button.Host.Name);
            // The window has no focus where there is no screen, so the key goes straight to the button.
            button.OnKey(new KeyPress(Keys.Enter));
        }
        Say("lobby");
        ProgramWindow.Close();
    }

    static Selectable? Find() =>
        World.Current.Roots.SelectMany(static root => root.GetAllInChildren<Selectable>()).LastOrDefault(static control => buttons.Contains(control.Host.Name) && control.IsUsable);

    static void Say(string what) => Console.WriteLine($"{(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.0} s: {what}");
}
