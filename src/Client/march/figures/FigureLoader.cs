namespace Client;

/// <summary>
/// Fetches figures, so many a frame as the quality allows, and lets them fade in. Once its load is deprecated, a figure is dropped or given
/// back.
/// </summary>
internal static class FigureLoader
{
    public static void Unit(string template, IAssetInstance load, Action<TroopNode> loaded)
    {
        if (template.Length == 0)
            return;

        TroopLodMgr.Instance?.LoadSpriteAniConfig(template, () => CoreUtils.assetService.InstantiateSlowly(template, Take, load));

        void Take(SceneObject unit)
        {
            var node = unit.Get<TroopNode>();
            if (node == null)
                Log.Error($"SquareRow instantiate {template} failed");
            if (node == null || load.IsDeprecated)
            {
                CoreUtils.assetService.Destroy(unit);
                return;
            }

            loaded(node);
            node.FadeIn();
        }
    }

    /// <summary>A figure on a new anchor. The anchor is made only when the figure is there, so none is ever left waiting.</summary>
    public static void OnAnchor(string template, IAssetInstance load, SceneObject parent, Vector3 place, Action<TroopNodeDummy> loaded) =>
        Unit(template, load, node => ObjectPoolMgr.GetInstance().GetPool(TroopNodeDummy.Template).Spawn(anchor =>
        {
            if (load.IsDeprecated || anchor.Get<TroopNodeDummy>() is not { } dummy)
            {
                CoreUtils.assetService.Destroy(node.Object);
                CoreUtils.assetService.Destroy(anchor);
                return;
            }

            anchor.SetParent(parent);
            (anchor.LocalPosition, anchor.LocalRotation) = (place, Quaternion.Identity);
            dummy.UpdateInitPos();
            dummy.Bind(node);
            loaded(dummy);
        }));
}
