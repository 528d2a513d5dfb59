using Engine.UI;
using static Client.TalentSkillState;

namespace Client;

/// <summary>What a tap on a talent brings up: one of three cards, by its state, with the button that raises it.</summary>
public partial class UI_Item_TalentSkillPop_SubView
{
    private TalentPopData? m_data;

    public void SetInfo(TalentPopData data)
    {
        m_data = data;
        var (talent, state) = (data.Talent, data.Talent.State);
        TalentTextSubView shown = state switch { Normal => m_pl_pos1, MaxLevel => m_pl_pos2, _ => m_pl_pos3 };
        gameObject.SetActive(true);
        foreach (var card in new TalentTextSubView[] { m_pl_pos1, m_pl_pos2, m_pl_pos3 })
            card.SetVisible(card == shown);
        shown.Show(data);
        if (talent.RowAt(talent.Level + 1) is { } next)
            m_pl_pos1.m_lbl_mes2_LanguageText.Set(next.descID);
        m_pl_pos1.m_btn_leveup.Enable(talent.PointsLeft > 0);
        m_pl_pos3.m_btn_leveup.Enable(talent.PointsLeft > 0 || state == Invalid);
        m_pl_pos1.m_btn_leveup.StandsFor = m_pl_pos3.m_btn_leveup.StandsFor = talent.Row;
    }

    public void Refresh()
    {
        if (gameObject.Active && m_data != null)
            SetInfo(m_data);
    }

    public void Close() => gameObject.SetActive(false);

    protected override void BindEvent()
    {
        m_btn_closeButton_GameButton.OnClick(TapBeside);
        m_pl_pos1.m_btn_leveup.OnOrder(Upgrade);
        m_pl_pos3.m_btn_leveup.OnOrder(Upgrade);
    }

    /// <summary>The card lies over the whole screen. A tap beside it closes it, and one on another talent opens that.</summary>
    private void TapBeside()
    {
        Close();
        var below = UIRaycast.Top(Input.PointerPosition).Object;
        for (var node = below; node != null; node = node.Parent)
        {
            if (node.Name.StartsWith(UI_Item_TalentSkillView.VIEW_NAME, StringComparison.Ordinal))
                UIEvents.SendUpwards(below, UIEventKind.Click, new PointerEvent { ClickCount = 1 });
        }
    }

    private void Upgrade()
    {
        if (m_data!.Talent.State != Invalid)
        {
            m_data.Talent.Upgrade(withNeeded: false);
            return;
        }

        Notify(CmdConstant.ShowTalentInvalidPop, m_data);
        Close();
    }
}
