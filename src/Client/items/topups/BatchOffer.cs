using Engine.UI;

namespace Client;

/// <summary>The bubble beside the button of the item that was just used, which offers to use several more.</summary>
public sealed class BatchOffer(SceneObject window)
{
    private const float Distance = 100;

    private (string Caption, Action Use)[] m_choices = [];
    private UI_Pop_UseAddItemView? m_popUp;
    private SceneObject? m_anchor;
    private Vector3 m_shownAt;
    private bool m_isLoading;

    /// <summary>The item that the offer follows; 0 for none.</summary>
    public int ItemId { get; private set; }

    public void Follow(int itemId)
    {
        if (itemId != ItemId)
            Close();
        ItemId = itemId;
    }

    /// <summary>One or two choices, from the left.</summary>
    public void Show(SceneObject button, params (string Caption, Action Use)[] choices)
    {
        (m_anchor, m_choices) = (button, choices);
        if (m_popUp != null && m_popUp.gameObject.Exists() && button.Position == m_shownAt)
        {
            Label(m_popUp);
            return;
        }

        Drop();
        if (m_isLoading)
            return;

        m_isLoading = true;
        CoreUtils.assetService.Instantiate(UI_Pop_UseAddItemView.VIEW_NAME, OnLoaded);
    }

    public void Close()
    {
        Drop();
        (ItemId, m_anchor) = (0, null);
    }

    /// <summary>The list has scrolled, and another item's button may be where the bubble points.</summary>
    public void CloseIfMoved()
    {
        if (m_popUp != null && m_anchor.OrNull()?.Position != m_shownAt)
            Close();
    }

    // The bubble closes by itself when its content is gone.
    private void Drop()
    {
        CoreUtils.assetService?.Destroy(m_popUp?.gameObject.OrNull());
        m_popUp = null;
    }

    private void OnLoaded(SceneObject popUp)
    {
        m_isLoading = false;
        if (window.IsMissing() || m_anchor.IsMissing())
        {
            CoreUtils.assetService.Destroy(popUp);
            return;
        }

        (m_popUp, m_shownAt) = (popUp.ViewAs<UI_Pop_UseAddItemView>(), m_anchor.Position);
        Label(m_popUp);
        ClientUtils.UIReLayout(m_popUp.m_pl_bg_GridLayoutGroup);
        var size = popUp.Rect()!.Size = m_popUp.m_pl_bg_GridLayoutGroup.Object.Rect()!.Size;
        HelpTip.CreateTip(popUp, size, m_anchor.Rect()!)
            .SetStyle(LanguageUtils.IsArabic() ? HelpTipData.Style.arrowLeft : HelpTipData.Style.arrowRight)
            .SetOffset(Distance)
            .UnEnableTouchClose()
            .Show();
    }

    private void Label(UI_Pop_UseAddItemView popUp) => new[] { popUp.m_UI_left, popUp.m_UI_right }.Fill(m_choices.Length, (button, i) =>
    {
        button.SetText(m_choices[i].Caption);
        button.m_btn_languageButton_GameButton.OnOrder(m_choices[i].Use);
    });
}
