using Engine.UI;

namespace Client;

/// <summary>Places a thing again, which code has placed by hand, whenever the object that fills the screen around it gets another size.</summary>
public sealed class PlaceKeeper : UIComponent
{
    private Action? m_place;

    /// <summary>Replaces what was kept there before.</summary>
    public static void Keep(RectTransform screen, Action place) => screen.Object.GetOrAdd<PlaceKeeper>().m_place = place;

    /// <summary>On a layer, which others use too. Whoever goes destroys the keeper.</summary>
    public static PlaceKeeper Join(RectTransform layer, Action place) => layer.Object.Add(new PlaceKeeper { m_place = place });

    /// <summary>The cameras have the new shape by the next frame.</summary>
    protected override void OnRectResized() => Timer.Start(0, m_place, owner: this);
}
