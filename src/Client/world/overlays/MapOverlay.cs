/*
 * Keeps the icons of one map layer: a subclass lists the candidates, and Show, called again as the
 * view changes, makes those in sight. The list stays cached in m_all until Clear drops it together
 * with the icons, so changed data appears only after Clear and another Show. Make loads an icon,
 * and the subclass's Dress runs once it is there, or again through Redress.
 */
namespace Client;

/// <summary>One layer of icons over the far map. An icon is made when its place is first seen, and stays while the layer is on.</summary>
internal abstract class MapOverlay
{
    private readonly LoadedObjects<long> m_icons = new((template, made) => CoreUtils.assetService.InstantiateSlowly(template, made));
    private Icon[]? m_all;

    /// <summary>Whether its icons also stand under the fog.</summary>
    protected virtual bool IgnoresFog => false;

    public virtual void Show(bool isOn)
    {
        if (!isOn)
        {
            Clear();
            return;
        }

        var camera = WorldMainCamera.Instance!.GetCamera();
        var fog = Global<FogSystemMediator>();
        foreach (ref readonly var icon in (m_all ??= [.. List()]).AsSpan())
        {
            // These tests only decide whether to add an icon. One already there stays when it
            // leaves the view or IsWanted turns false, and Contains keeps repeated calls from
            // loading it twice.
            if ((IgnoresFog || !fog.HasFogAtWorldPos(icon.Place.X, icon.Place.Y)) && !m_icons.Contains(icon.Id)
                && Common.IsInViewPort2DS(camera, icon.Place.X, icon.Place.Y) && IsWanted(icon.Id))
                Make(icon);
        }
    }

    /// <summary>The next <see cref="Show"/> begins afresh.</summary>
    public void Clear()
    {
        if (m_all == null)
            return;

        m_all = null;
        m_icons.Clear();
    }

    public void Redress(long id)
    {
        // An icon not made yet is skipped, since Make dresses it on arrival from the state of that
        // moment.
        if (m_icons[id] is { } made)
            Dress(id, made);
    }

    internal static Vector2 FixedPlaceOf(int id) =>
        Data.Get<StaticObjectConfigDefine>(id) is var row ? new Vector2(row.PosX, row.PosY) : default;

    protected abstract IEnumerable<Icon> List();

    protected virtual bool IsWanted(long id) => true;

    protected virtual void Dress(long id, SceneObject made)
    {
    }

    private void Make(Icon icon) => m_icons.Load(icon.Id, icon.Template, made =>
    {
        made.SetParent(Global<GlobalViewLevelMediator>().GetLodRoot());
        (made.Name, made.Position) = ($"{icon.Name}_{icon.Id}", PosHelper.UnitV2ToClientUnitV3(icon.Place));
        Dress(icon.Id, made);
        var scale = made.Get<LevelDetailAutoScale>()!;
        scale.IsExplore = true;
        scale.UpdateLod();
    });

    protected readonly record struct Icon(long Id, string Template, string Name, Vector2 Place);
}
