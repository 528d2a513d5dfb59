namespace Client;

/// <summary>An underlined text that can be tapped, most often to go to a place on the map.</summary>
public partial class UI_Model_Link_SubView : IButtonGroup
{
    public Action? Callback;

    private const int UnitsPerPosition = 6;
    private const float TravelMilliseconds = 1000;

    private int m_jumpX;
    private int m_jumpY;

    public void SetLinkText(string? text) => m_UI_Model_Link_LanguageText.text = text;

    /// <summary>The same for a name of any length: what has no room ends in an ellipsis.</summary>
    public void SetLinkText(string? text, float room)
    {
        m_UI_Model_Link_LanguageText.RectTransform.Width = room;
        UIHelper.SetTextWithEllipsis(m_UI_Model_Link_LanguageText, text);
    }

    public void AddClickEvent(Action? action) => m_btn_treaty_GameButton.Clicked.AddListener(action);

    public void RemoveAllClickEvent() => m_btn_treaty_GameButton.Clicked.RemoveAllListeners();

    /// <summary>In map positions, as the player reads them.</summary>
    public void SetPos(int x, int y) => (m_jumpX, m_jumpY) = (x, y);

    /// <summary>Makes the jump the link's only listener. The callback runs before each jump.</summary>
    public void RegisterPosJumpEvent(Action? callback = null)
    {
        Callback = callback;
        this.OnClick(OnPosJump);
    }

    public void OnPosJump()
    {
        Callback?.Invoke();
        UI.s_Email.Close();
        Notify(CmdConstant.CancelCameraFollow);
        if (WorldMainCamera.Instance is not { } camera)
            return;

        camera.SetCameraDxf(camera.getCameraDxf("map_tactical"), TravelMilliseconds);
        camera.ViewTerrainPos(MiddleOf(m_jumpX), MiddleOf(m_jumpY), TravelMilliseconds);
    }

    private static float MiddleOf(int position) => (position + 0.5f) * UnitsPerPosition;
}
