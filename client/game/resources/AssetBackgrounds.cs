using System.Collections;

namespace Tolvix.Game;

/// <summary>Backgrounds that are resources of their own, loaded when they are first shown.</summary>
public static class AssetBackgrounds
{
    /// <summary>Gives a new object, which belongs to the caller.</summary>
    public static AsyncAction<SceneObject> GetBackground(string bgName, SceneObject? parent, bool active)
    {
        var result = new AsyncAction<SceneObject>();
        GlobalCoroutine.I.StartCoroutine(Load());
        return result;

        IEnumerator Load()
        {
            var resources = GlobalApp.Resolve<IResourceManager>();
            yield return resources.Load(null, bgName);
            if (resources.Get(bgName) is not { } resource) Fail("BACKGROUND_NOT_FOUND");
            else if (resource.GetPrefab() is not { } prefab) Fail("BACKGROUND_IS_NOT_PREFAB");
            else
            {
                var made = prefab.Clone(parent);
                made.SetActive(active);
                result.Invoke(true, "OK", made);
            }
        }

        void Fail(string code) => result.WithCodeStr(code).Invoke(false, code);
    }
}
