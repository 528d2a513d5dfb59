/*
 * Gives a chest its three resting looks through one shared method, while the opening is played
 * apart from them and needs a resting look set afterwards.
 */
namespace Client;

/// <summary>A chest on the bar of the day's points.</summary>
public partial class UI_Item_QuestBox_SubView
{
    /// <summary>
    /// Kept once the effect has loaded, so that later calls just show or hide its parent.
    /// </summary>
    private SceneObject? m_glow;

    public void OnClick(Action action) => m_btn_box_GameButton.OnClick(action);

    public void SetClose() => Show(isOpened: false, canOpen: false);

    /// <summary>It may be opened now.</summary>
    public void SetStay() => Show(isOpened: false, canOpen: true);

    public void SetOpened() => Show(isOpened: true, canOpen: false);

    public void SetOpen()
    {
        m_pl_box.OpenBox();
        ClientUtils.UIAddEffect(RS.TaskBoxBgOpenEffect, gameObject);
    }

    private void Show(bool isOpened, bool canOpen)
    {
        m_pl_bgeffect_ArabLayoutCompment.SetVisible(canOpen);
        if (canOpen && m_glow == null)
            ClientUtils.UIAddEffect(RS.TaskBoxBgEffect, m_pl_bgeffect_ArabLayoutCompment.Object, glow => m_glow = glow);
        m_pl_box.SetBox(isOpened, canOpen, m_btn_box_GameButton);
    }
}
