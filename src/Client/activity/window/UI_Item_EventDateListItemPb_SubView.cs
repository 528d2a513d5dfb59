/*
 * Draws the menu row of an event with chests: title, icon, marks and two bars, all taken from the
 * event's table row and its current schedule.
 */
namespace Client;

/// <summary>An event of three chests in the menu, with a bar that runs through them.</summary>
public partial class UI_Item_EventDateListItemPb_SubView
{
    private const int Chests = 3;

    public void RefreshItem(ActivityItemData data, bool isSelect)
    {
        // The entry must have a table row, so the calendar cannot be drawn here. The schedule may
        // be null, and then the red dot counts 0.
        var schedule = Proxy<ActivityProxy>().GetActivitySchedule(data.Define!.id);
        m_lbl_title_LanguageText.Set(data.Define.l_nameID);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, data.Define.icon);
        m_img_new_PolygonImage.SetVisible(false);
        m_img_bgActive_PolygonImage.SetVisible(isSelect);
        UI_Item_EventDateListItem_SubView.ShowRedpot(m_img_redpot_PolygonImage, m_img_redpot_LanguageText, schedule?.GetReddotNum() ?? 0);
        if (schedule?.GetBehaviorList() is { Count: >= Chests } chests)
            RefreshProgress(schedule.Info.score, chests);
    }

    private void RefreshProgress(long score, List<ActivityBehaviorData> chests)
    {
        var reached = chests.Take(Chests).TakeWhile(chest => score >= chest.Count).Count();
        // Each chest fills a third of the bar, whatever its span. With spans 0–50, 50–150 and
        // 150–300, a score of 200 reaches two chests and a third of the last span: the first bar
        // shows (2 + 1/3) / 3, about 0.78, and the second 2/3.
        var way = reached == Chests ? 0 : (score - chests[reached].Condition) / (float)(chests[reached].Count - chests[reached].Condition);
        m_pb_rogressBar0_GameSlider.Value = (reached + way) / Chests;
        m_pb_rogressBar_GameSlider.Value = (float)reached / Chests;
    }
}
