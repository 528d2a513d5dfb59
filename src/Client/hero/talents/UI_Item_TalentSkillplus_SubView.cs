/*
 * Asks whether to learn a locked talent together with all that it needs. Opening the card makes
 * the tree mark the way, and closing it removes the marks. Agreement starts the upgrade at the
 * talent's node, and the card then closes.
 */
namespace Client;

/// <summary>Offers a locked talent together with all that it needs, while the tree marks the way.</summary>
public partial class UI_Item_TalentSkillplus_SubView
{
    private const int OfferText = 166120;

    private Talent? m_talent;
    private SceneObject? m_node;

    public void SetInfo(TalentPopData data)
    {
        (m_talent, m_node) = (data.Talent, data.skillObj);
        // PointsNeeded covers the missing talents as well as this one. With 4 needed and 4 left
        // the player may agree; with 3 left only the closing button shows.
        var (needed, left) = (m_talent.PointsNeeded, m_talent.PointsLeft);
        gameObject.SetActive(true);
        Notify(CmdConstant.ShowTalentUnlockPath, m_talent.Row.ID);
        m_lbl_upgrade1_LanguageText.Set(left >= needed ? OfferText : Talent.TooFewPointsText);
        m_lbl_number_01_LanguageText.text = $"{needed}";
        m_lbl_number_02_LanguageText.text = $"{left}";
        m_lbl_number_02_LanguageText.Color = CityObjData.ColorOf(left >= needed ? ColorEnumType.Green : ColorEnumType.Red);
        m_btn_Yes.SetVisible(left >= needed);
        m_btn_No.SetVisible(left >= needed);
        m_btn_Close.SetVisible(left < needed);
        m_pl_pos.PlaceBeside(data.skillObj);
    }

    public void Close()
    {
        // The window closes its cards at each step of a gesture, so a hidden card must not send
        // the notice below, which repaints the trees.
        if (!gameObject.Active)
            return;

        gameObject.SetActive(false);
        Notify(CmdConstant.HideTalentUnlockPath, m_talent!.Row.ID);
    }

    protected override void BindEvent()
    {
        m_btn_closeButton_GameButton.OnClick(Close);
        m_btn_No.OnClick(Close);
        m_btn_Close.OnClick(Close);
        m_btn_Yes.OnOrder(() =>
        {
            // The card goes, and the talent shows that it is being learnt.
            Tap.ShowAt(m_node!, () => m_talent!.Upgrade(withNeeded: true));
            Close();
        });
    }
}
