using Engine.UI;

namespace Client;

/// <summary>The frame of the common panels: the event's picture, its names and times, its rules, and parts that come when they are asked for.</summary>
public partial class UI_Model_EventType_SubView
{
    private const int PeriodText = 762020, EndsText = 762019, OverText = 762136;

    private readonly Dictionary<string, object> m_parts = [];

    /// <param name="entry">The event.</param>
    /// <param name="isOver">Only its results are shown now.</param>
    public void Refresh(ActivityItemData entry, bool isOver)
    {
        var (row, time) = (entry.Define!, entry.Data!);
        ShowName(m_lbl_title_LanguageText, row.l_taglineID, row.taglineColour);
        ShowName(m_lbl_name_LanguageText, row.l_nameID, row.nameColour);
        ClientUtils.LoadSprite(m_img_top_PolygonImage, row.background);
        m_UI_Item_ActivitySkeletonImg.DrawActivitySpineOrImg(time.ActivityId);
        m_btn_info_GameButton.OnClick(() => UI.s_activityInfoPop.Show(Text(row.l_ruleID)));

        m_lbl_lifeTime_LanguageText.StopCountdown();
        m_lbl_lifeTime_LanguageText.text = isOver ? Text(OverText) : "";
        var hasEnd = time.TimeBegin > 0;
        m_lbl_lifeDay_LanguageText.text = hasEnd ? EventDateTip.Period(PeriodText, time) : "";
        if (hasEnd && !isOver)
        {
            m_lbl_lifeTime_LanguageText.CountDownTo(
                time.TimeEnd, () => UI.s_eventDate.Close(), left => Text(EndsText, ClientUtils.FormatCountDown((int)left)));
        }
    }

    /// <summary>Loads the part at its first use, and hands it over.</summary>
    public void ShowSubPart<TPart>(string template, Action<TPart> fill) where TPart : class
    {
        if (m_parts.TryGetValue(template, out var known))
        {
            fill((TPart)known);
            return;
        }

        CoreUtils.assetService.Instantiate(template, part =>
        {
            if (m_img_top_PolygonImage.IsMissing() || m_parts.ContainsKey(template))
            {
                CoreUtils.assetService.Destroy(part);
                return;
            }

            part.SetParent(m_pl_mes_CanvasGroup.Object, false);
            m_parts[template] = part.ViewAs<TPart>();
            fill((TPart)m_parts[template]);
        });
    }

    private static void ShowName(Text label, int textId, string colour)
    {
        label.Set(textId);
        if (colour.Length > 0)
            label.Color = Color.Parse(colour);
    }
}
