namespace Client;

/// <summary>What every standard button does. It starts disabled if its template shows the marker "img_forbid".</summary>
public partial class ButtonSubView : IButtonGroup
{
    /// <inheritdoc cref="Engine.UI.Button.StandsFor"/>
    public object? StandsFor { set => m_btn_languageButton_GameButton.StandsFor = value; }

    public void Enable(bool enabled) => m_btn_languageButton_GameButton.SetInteractable(enabled);

    public void AddClickEvent(Action? call) => m_btn_languageButton_GameButton.AddClickEvent(call);

    /// <summary>Adds a listener for taps while the button is disabled.</summary>
    public void AddDisableClickEvent(Action? call) => m_btn_languageButton_GameButton.AddDisableEvent(call);

    /// <summary>Removes both kinds of listener.</summary>
    public void RemoveAllClickEvent() => m_btn_languageButton_GameButton.RemoveAllClickEvents();

    protected override void BindEvent()
    {
        var disabledColor = ColorHelper.Instance?.GetColor(ColorEnumType.BtnDisable) ?? Color.Black;
        m_btn_languageButton_GameButton.InitDisableTextColor(disabledColor, m_img_forbid_PolygonImage.Object);
    }

    protected void ShowMarker(bool show) => m_img_forbid_PolygonImage.SetVisible(show);

    /// <summary>Turns every image below the object grey, or back.</summary>
    protected static void GrayImages(SceneObject root, bool gray)
    {
        var images = root.GetOrAdd<MakeChildrenGray>();
        if (gray)
            images.Gray();
        else
            images.Normal();
    }
}
