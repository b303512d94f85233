/*
 * Shows a sample match in the gallery with sample data. Show signs in, opens the UI and spawns the
 * replay; for the states that need playback it starts Play, which waits for the table's handler
 * and presses the button as a user would.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>A recorded match on the table. The cards are dealt first; look at later seconds too.</summary>
static class ReplayEntries
{
    [GalleryEntry("replay", "ready", "playing", "paused", "series", "visitor")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        SampleApp.OpenUI(stage);
        if (state == "visitor") TLMN2GameSpawner.Replay("ba", new TLMN2MatchHistoryRecordImpl(SampleReplay.Highlight(0, "Tứ quý chặt heo"), true), 0);
        else TLMN2GameSpawner.Replay(null, SampleReplay.Record(state == "series" ? 3 : 0), 0);
        if (state is not ("playing" or "paused" or "series")) return;
        GlobalCoroutine.I.StartCoroutine(Play(state));
    }

    static IEnumerator Play(string state)
    {
        var table = (TLMN2ReplayTable)TLMN2GameSceneComponents.I!.Table;
        while (table.SettingController.Handler == null) yield return null;
        yield return null;
        var play = table.SettingController.FindSubView<UIButton>("@[Button] Play")!;
        play.SimulateClickNow();
        if (state != "paused") yield break;
        yield return Wait.Seconds(20);
        // The same button pauses now, since the first press moved it to its pause state.
        play.SimulateClickNow();
    }
}
