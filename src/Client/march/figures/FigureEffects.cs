namespace Client;

/// <summary>Starts the effects of figures and formations. One that arrives when its owner has gone is given back.</summary>
internal static class FigureEffects
{
    public static bool IsInView(SceneObject figure) => Common.IsInViewPort2DS(null, figure.Position.X, figure.Position.Z);

    /// <summary>An effect that stays where it is put, and ends by itself.</summary>
    /// <param name="effect">Nothing for an empty name.</param>
    /// <param name="position">In the world.</param>
    /// <param name="yaw">Degrees clockwise from +z.</param>
    /// <param name="owner">Null for an effect that outlives whoever has started it.</param>
    public static void Play(string effect, Vector3 position, float yaw, EngineObject? owner = null) =>
        Load(effect, owner, made => Place(made, position, yaw));

    /// <summary>An effect that moves with an object.</summary>
    public static void Attach(string effect, SceneObject parent, Action<SceneObject> attached) => Load(effect, parent, made =>
    {
        made.SetParent(parent);
        made.LocalPosition = Vector3.Zero;
        attached(made);
    });

    /// <summary>Shows it, and starts its clips and particles from their beginning.</summary>
    public static void Replay(this SceneObject shown)
    {
        shown.SetActive(false);
        shown.SetActive(true);
    }

    public static void Place(SceneObject effect, Vector3 position, float yaw) =>
        (effect.Position, effect.Angles) = (position, new Vector3(0, yaw, 0));

    private static void Load(string effect, EngineObject? owner, Action<SceneObject> loaded)
    {
        if (effect.Length == 0)
            return;

        var use = new Handle(owner);
        CoreUtils.assetService.Instantiate(effect, made =>
        {
            if (use.HasEnded || made.IsMissingAsset)
                CoreUtils.assetService.Destroy(made);
            else
                loaded(made);
        });
    }
}
