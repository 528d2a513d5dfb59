/*
 * Ties a made scene object to its typed view and to the TerrainUIItem that moves and fades it.
 * SetUp has to come first, since Extent, Fade and Fill work through the references it sets, and
 * DisposeView drops them together with the remembered values. A label starts hidden, and Fade
 * brings it out while it is in range and the player is not in a city.
 */
using Engine.UI;
using static Client.TerrainUIItem;

namespace Client;

/// <summary>A label on the HUD, pinned to its map object.</summary>
public abstract class TinyHudLabel<TView> : LodPopViewContent where TView : GameView, new()
{
    /// <summary>
    /// Cleared with the view, so the first IsNew after a reload answers true even for values shown
    /// before.
    /// </summary>
    private (string?, string?, long)? m_shown;

    public TerrainUIItem? hud { get; private set; }

    /// <summary>Null while it is not loaded.</summary>
    protected TView? View { get; private set; }

    public override void RePosition(Vector3 place) => hud?.SetPosition(place.X, 0, place.Z);

    public override void DisposeView()
    {
        base.DisposeView();
        (hud, View, m_shown) = (null, null, null);
    }

    /// <summary>Where it would be without stepping aside. A plate with what hangs over its ends is all that a label has.</summary>
    internal override Rect Extent(in HudProjection projection)
    {
        if (obj!.ChildCount == 0 || obj.GetChild(0) is not { Active: true } plate || plate.Rect() is not { } frame)
            return default;

        var extent = frame.Rect;
        foreach (var part in plate.ChildSpan)
        {
            // Scale comes before offset: a part from -10 to 10 at scale 0.5 and offset 40 covers
            // 35 to 45.
            if (part.Active && part.Rect()?.Rect is { } end)
                extent = extent.Union(new Rect((end.Min * part.LocalScale.X) + part.LocalPosition.AsVector2(), end.Size * part.LocalScale.X));
        }

        // TinyHudRoom adds its step to this rectangle, so a step left in here would count twice.
        var (place, scale) = (obj.Rect()!.AnchoredPosition - hud!.AsideNow, obj.LocalScale.X);
        return new Rect(place + ((extent.Min + plate.LocalPosition.AsVector2()) * scale), extent.Size * scale);
    }

    /// <summary>Labels are filled all the time, so what allocates is done only when the values behind it are new.</summary>
    protected bool IsNew(long number, string? text = null, string? more = null)
    {
        var before = m_shown;
        // The values are stored on every call, so a label can watch only one set: IsNew(5) twice
        // gives true, then false.
        return (m_shown = (text, more, number)) != before;
    }

    protected abstract void Fill(TView view, LodPopDataContent data);

    protected sealed override void OnRefreshView(LodPopDataContent data) => Fill(View!, data);

    protected sealed override void SetUp(SceneObject made, Vector3 place)
    {
        var levels = TinyHudHelper.Levels;
        made.SetParent(config.popType switch
        {
            PopViewType.Fight => levels.GetFightHudRoot(),
            PopViewType.WorldBarbarian => levels.GetWorldBarbarianHudRoot(),
            PopViewType.WorldFightTroop => levels.GetWorldTroopHudRoot(),
            _ => levels.GetHudRoot(),
        });
        (hud, View) = (made.GetOrAdd<TerrainUIItem>(), MonoHelper.GetOrAddHotFixViewComponent<TView>(made));
        hud.InitData();
        hud.SetUIType(config.uiType);
        Hide(hud);
        RePosition(place);
    }

    protected sealed override bool Fade(bool isInRange)
    {
        if (TinyHudHelper.Levels.IsInCity())
        {
            Hide(hud!);
            return false;
        }

        // A label halfway through, say at 0.4, matches neither end and is asked to fade again; one
        // that has arrived is left alone.
        if (hud!.canvasGroup.Alpha != (isInRange ? 1 : 0))
            hud.SetUIFadeShow(isInRange ? FadeType.AllFadeIn : FadeType.AllFadeOut);
        return true;
    }

    private static void Hide(TerrainUIItem label)
    {
        label.AllFadeIn = false;
        label.SetUIFadeShow(FadeType.DirectOut);
    }
}
