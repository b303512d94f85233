using System.Collections;
using static Vostrel.Rules.TLMN2Modals;

namespace Vostrel.Game;

/// <summary>The Tien Len table at every moment of a match.</summary>
static class TienLenEntry
{
    static readonly SampleMatch match = new();

    [GalleryEntry("tienlen", "waiting", "deal", "own-turn", "turn")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        SampleApp.Open().Serve<ITLMN2Server>(match);
        SampleApp.OpenUI(stage);
        match.Open(state == "waiting" ? 1 : 4);
        TLMN2GameSpawner.QuickPlay();
        GlobalCoroutine.I.StartCoroutine(Play(state));
    }

    static IEnumerator Play(string state)
    {
        while (TLMN2GameSceneComponents.TLMN2?.Data == null) yield return null;
        if (state == "waiting") yield break;
        match.Deal(state == "turn" ? 1 : 0);
    }
}
