namespace Client;

/// <summary>One scout to choose for an errand.</summary>
public partial class UI_Item_ScoutQueueHead_SubView
{
    public void SetScoutInfo(ScoutProxy.ScoutInfo scout) =>
        ClientUtils.LoadSprite(m_img_state_PolygonImage, TroopHelp.GetIcon((long)scout.state));

    public void OnClick(Action action) => m_btn_noTextButton_GameButton.OnClick(action);
}
