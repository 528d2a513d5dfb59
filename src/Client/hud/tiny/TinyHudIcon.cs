/*
 * Shows a map object as a sprite in the scene, sized and faded by its LevelDetailAutoScale. The
 * base class calls SetUp when an object arrives, Fade at a refresh and DisposeView at the end.
 * Derived icons use Tint, StandOut and ShowSprite, which do nothing while no object is loaded.
 */
namespace Client;

/// <summary>An icon in the scene, which stands for a map object when the camera is too high for its model.</summary>
public abstract class TinyHudIcon : LodPopViewContent
{
    private ChangeColorHelper? m_colors;
    private string? m_sprite;

    /// <summary>Null while it is not loaded.</summary>
    protected LevelDetailAutoScale? Scaler { get; private set; }

    public override void RePosition(Vector3 place)
    {
        if (obj != null && obj.Position != place)
            obj.Position = place;
    }

    public override void MakeWay(LodPopDataContent data, bool givesWay)
    {
        // The scaler learns of it first, because the base call may fade the icon through it.
        Scaler?.GivesWay = givesWay;
        base.MakeWay(data, givesWay);
    }

    internal override Rect Extent(in HudProjection projection)
    {
        if (obj!.Get<SpriteRenderer>()?.Sprite is not { } sprite || Scaler == null)
            return default;

        var (place, scale) = (projection.ToCanvas(obj.Position), Scaler.WantedScale);
        // The sprite's scale times the canvas length of one world unit. With 1.5 and 20 it is 30,
        // so a corner at -0.5 lies 15 from the place.
        scale *= projection.ToCanvas(obj.Position + Vector3.UnitX).X - place.X;
        return Rect.FromCorners(place + (sprite.LocalMin * scale), place + (sprite.LocalMax * scale));
    }

    public override void DisposeView()
    {
        // The object may go back to the pool and serve another icon, so its parts are let go. The
        // sprite's name is forgotten too, or ShowSprite would skip loading it on the next object.
        base.DisposeView();
        (Scaler, m_colors, m_sprite) = (null, null, null);
    }

    protected void Tint(Color color) => m_colors?.SetColor(color, RS.Lod3IconColorIndex(color));

    /// <summary>Chooses the curve of what matters to the player, which is larger.</summary>
    protected void StandOut(bool standsOut)
    {
        if (Scaler == null || Scaler.IsExplore == standsOut)
            return;

        Scaler.IsExplore = standsOut;
        Scaler.UpdateLod();
    }

    protected void ShowSprite(string name)
    {
        if (name != m_sprite && obj?.Get<SpriteRenderer>() is { } renderer)
            ClientUtils.LoadSprite(renderer, m_sprite = name);
    }

    protected sealed override void SetUp(SceneObject made, Vector3 place)
    {
        made.SetParent(TinyHudHelper.Levels.GetLodRoot());
        made.Position = place;
        (Scaler, m_colors) = (made.Get<LevelDetailAutoScale>(), made.Get<ChangeColorHelper>());
        // A pooled object still carries the flags of its last use. They are cleared before the
        // curve is updated, and the icon is then forced off, so that it stays unseen until Fade
        // lets it in.
        Scaler?.IsExplore = Scaler.GivesWay = false;
        Scaler?.UpdateLod();
        Scaler?.ForceSetLogicActiveFalse();
    }

    protected sealed override bool Fade(bool isInRange)
    {
        Scaler?.SetLogicActive(isInRange);
        // Out of range the icon need not be filled, so RefreshView stops here.
        return isInRange;
    }
}
