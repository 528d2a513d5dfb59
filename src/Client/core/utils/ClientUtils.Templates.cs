namespace Client;

// Loading groups of assets, and effects inside windows.
public static partial class ClientUtils
{
    /// <summary>Loads templates. The callback gets those that have loaded, by name, in a later frame; not if the owner is gone.</summary>
    public static void PreLoadRes(SceneObject owner, IReadOnlyList<string> names, Action<Dictionary<string, SceneObject>>? callback) =>
        PreLoadRes<SceneObject>(owner, names, callback);

    /// <summary>The same for assets of any type.</summary>
    public static void PreLoadRes<T>(SceneObject owner, IReadOnlyList<string> names, Action<Dictionary<string, T>>? callback)
        where T : class =>
        LoadGroup<T>(owner, names, LogKind.Log, "asset load fail :{0}", records =>
            callback?.Invoke(records.ToDictionary(entry => entry.Key, entry => (T)entry.Value.asset()!)));

    /// <summary>The same for templates, handing over the records of the loads.</summary>
    public static void PreLoadRes(SceneObject owner, IReadOnlyList<string> names, Action<Dictionary<string, IAsset>>? callback) =>
        LoadGroup<SceneObject>(owner, names, LogKind.Error, "load prefab fail:{0}", callback);

    /// <summary>Puts an effect under a part of a window; with <paramref name="autoRemove"/>, for that many seconds of game time.</summary>
    public static void UIAddEffect(
        string effectName, SceneObject parent, Action<SceneObject>? callback = null, bool autoRemove = false, float removeTime = 0)
    {
        var place = new Handle(parent);
        CoreUtils.assetService.Instantiate(effectName, effect =>
        {
            if (place.IsMissing)
            {
                CoreUtils.assetService.Destroy(effect);
                return;
            }

            effect.Name = effectName;
            effect.SetActive(true);
            PlaceUnder(parent, effect);
            callback?.Invoke(effect);
            if (autoRemove)
                Timer.Start(removeTime, () => CoreUtils.assetService.Destroy(effect), owner: effect);
        });
    }

    private static void PlaceUnder(SceneObject parent, SceneObject child)
    {
        child.SetParent(parent);
        child.LocalScale = Vector3.One;
        child.LocalPosition = Vector3.Zero;
    }

    private static void LoadGroup<T>(
        SceneObject owner, IReadOnlyList<string> names, LogKind failureKind, string failureFormat,
        Action<Dictionary<string, IAsset>>? callback)
        where T : class
    {
        var life = new Handle(owner);
        var loaded = new Dictionary<string, IAsset>();

        // One more than the loads: the timer's turn keeps the callback out of this call, for loaded assets and an empty list too.
        var waiting = 1;
        Timer.Start(0, CountAnswer, realTime: true);
        foreach (var name in names.Where(name => !string.IsNullOrWhiteSpace(name)))
        {
            waiting++;
            CoreUtils.assetService.LoadAssetAsync<T>(name, record =>
            {
                if (record.asset() is T)
                    loaded[name] = record;
                else
                    Log.Write(failureKind, string.Format(Invariant, failureFormat, name));
                CountAnswer();
            }, owner);
        }

        void CountAnswer()
        {
            if (--waiting == 0 && !life.IsMissing)
                callback?.Invoke(loaded);
        }
    }
}
