using Engine.UI;

namespace Client;

/// <summary>Puts a pop-up beside its object again when the window gets another shape.</summary>
public sealed class PopupKeeper : UIComponent
{
    public Action? Place;

    /// <summary>The camera has the new shape by the next frame.</summary>
    protected override void OnRectResized() => Timer.Start(0, Place, owner: Object);
}
