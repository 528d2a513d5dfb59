/*
 * Lets the player read a tapped talent and raise it, through cards that stand beside its node. The
 * pop-up picks one of three text cards by the talent's state and keeps the data, so that a refresh
 * or a press of the button works on the same talent. A press on a locked talent sends nothing to
 * the server: it passes the data on by a notification and hides the pop-up, and the second card
 * then offers the talent with all that it needs. That card marks the way on the tree while it is
 * open and must be closed through its own method, which takes the marks away.
 */
using static Client.TalentSkillState;

namespace Client;

/// <summary>A card that stands beside a talent's node.</summary>
public partial class TalentCardSubView
{
    private const int NodeRadius = 80;

    public void PlaceBeside(SceneObject node) => UIHelper.SelfAdaptPopViewPos(
        node, m_root_RectTransform.ParentRect!, m_root_RectTransform, m_img_arrowSideL_PolygonImage.Object,
        m_img_arrowSideR_PolygonImage.Object, m_img_arrowSideTop_PolygonImage.Object, m_img_arrowSideButtom_PolygonImage.Object, NodeRadius,
        isHorizen: true);
}

/// <summary>Names a talent and says what it does at its level.</summary>
public partial class TalentTextSubView
{
    private const int LevelText = 730117;

    public void Show(TalentPopData data)
    {
        // Where the current level has no row, the row of the first level gives the name and the
        // description.
        var (talent, row) = (data.Talent, data.Talent.RowAt(data.Talent.Level) ?? data.Talent.Row);
        m_lbl_skillname_LanguageText.Set(row.nameID);
        m_lbl_skilllv_LanguageText.Set(LevelText, talent.Level, talent.MaxLevel);
        m_lbl_mes_LanguageText.Set(row.descID);
        gameObject.SetActive(true);
        PlaceBeside(data.skillObj);
    }
}

/// <summary>What a tap on a talent brings up: one of three cards, by its state, with the button that raises it.</summary>
public partial class UI_Item_TalentSkillPop_SubView
{
    private readonly RequestLock m_upgrade = new();
    private TalentPopData? m_data;

    public void SetInfo(TalentPopData data)
    {
        m_data = data;
        var (talent, state) = (data.Talent, data.Talent.State);
        // Active and Invalid share the third card, which covers everything that is not learnt yet.
        TalentTextSubView shown = state switch { Normal => m_pl_pos1, MaxLevel => m_pl_pos2, _ => m_pl_pos3 };
        gameObject.SetActive(true);
        foreach (var card in new TalentTextSubView[] { m_pl_pos1, m_pl_pos2, m_pl_pos3 })
            card.SetVisible(card == shown);
        shown.Show(data);
        // At the highest level there is no next row, and the old text stays on the first card,
        // which is hidden then.
        if (talent.RowAt(talent.Level + 1) is { } next)
            m_pl_pos1.m_lbl_mes2_LanguageText.Set(next.descID);
        m_pl_pos1.m_btn_leveup.Enable(talent.PointsLeft > 0);
        // A locked talent keeps its button even with 0 points, as the press only opens the offer,
        // which shows what is lacking.
        m_pl_pos3.m_btn_leveup.Enable(talent.PointsLeft > 0 || state == Invalid);
    }

    /// <summary>
    /// Chooses the card anew, since the state may have changed: a talent that goes from level 0 to
    /// 1 of 3 moves from the third card to the first.
    /// </summary>
    public void Refresh()
    {
        if (gameObject.Active && m_data != null)
            SetInfo(m_data);
    }

    public void Close() => gameObject.SetActive(false);

    protected override void BindEvent()
    {
        m_btn_closeButton_GameButton.OnClick(Close);
        m_pl_pos1.m_btn_leveup.AddClickEvent(Upgrade);
        m_pl_pos3.m_btn_leveup.AddClickEvent(Upgrade);
    }

    private void Upgrade()
    {
        if (m_data!.Talent.State != Invalid)
        {
            m_upgrade.Send<Protomsg.MsgGS2CLUpgradeTalentReply>(m_data.Talent.Upgrade);
            return;
        }

        Notify(CmdConstant.ShowTalentInvalidPop, m_data);
        Close();
    }
}

/// <summary>Offers a locked talent together with all that it needs, while the tree marks the way.</summary>
public partial class UI_Item_TalentSkillplus_SubView
{
    private const int OfferText = 166120, TooFewText = 166122;

    private Talent? m_talent;

    public void SetInfo(TalentPopData data)
    {
        m_talent = data.Talent;
        var (needed, left) = (m_talent.PointsNeeded, m_talent.PointsLeft);
        gameObject.SetActive(true);
        Notify(CmdConstant.ShowTalentUnlockPath, m_talent.Row.ID);
        m_lbl_upgrade1_LanguageText.Set(left >= needed ? OfferText : TooFewText);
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
        // A second call ends here, so the tree is not told again to drop its marks and repaint.
        if (!gameObject.Active)
            return;

        gameObject.SetActive(false);
        Notify(CmdConstant.HideTalentUnlockPath, m_talent!.Row.ID);
    }

    protected override void BindEvent()
    {
        m_btn_closeButton_GameButton.OnClick(Close);
        m_btn_No.AddClickEvent(Close);
        m_btn_Close.AddClickEvent(Close);
        m_btn_Yes.AddClickEvent(() =>
        {
            m_talent!.Upgrade();
            Close();
        });
    }
}
