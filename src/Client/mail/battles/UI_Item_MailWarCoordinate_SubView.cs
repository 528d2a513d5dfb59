/*
 * Fills the chart from a TroopCurve: the line, its scale and times, and the marks at both ends.
 * The captain comes from the first battle of the report. MarkersOf turns the troop changes into
 * positions along the chart and merges those that would overlap, and Refresh then repeats the
 * marker view once for each result.
 */
using Protomsg;

namespace Client;

/// <summary>The chart of the own soldiers over the engagement, with a marker wherever some came or went.</summary>
public partial class UI_Item_MailWarCoordinate_SubView
{
    private const int NoHeroText = 570029, UtcText = 100717;
    private const float WipedOut = 0.01f;

    public void Refresh(BattleMailInfo report, TroopCurve curve)
    {
        ShowCaptain(report.BattleReportContents.FirstOrDefault()?.FriendlyEntity.Hero1);
        ShowCurve(curve);
        var markers = MarkersOf(report, curve);
        m_pl_aid.SetVisible(markers.Count > 0);
        m_UI_Item_MailWarReinforce.Repeat(markers.Count, (marker, i) => marker.Refresh(markers[i].Changes, markers[i].X));
    }

    // What would lie on the marker before it is told by that one.
    private List<(float X, List<TroopDelta> Changes)> MarkersOf(BattleMailInfo report, TroopCurve curve)
    {
        var size = m_UI_Item_MailWarReinforce.m_root_RectTransform.Width;
        List<(float X, List<TroopDelta> Changes)> markers = [];
        // Sorted by time because each moment is compared with the last marker only. The order also
        // leaves the latest change at the end of a marker's list, and that one picks the marker's
        // icon.
        foreach (var (time, changes) in report.TroopDeltasDictionary.OrderBy(moment => moment.Key))
        {
            var x = curve.GetTimePercent(time) * m_pl_aid.Width;
            // The distance counts from the first moment of a marker, not from the last one merged.
            // With a size of 30 and moments at 0, 20 and 40, the second joins the first and the
            // third gets its own marker. AddRange extends the list made by the spread below, not
            // the report's own.
            if (markers.Count > 0 && x < markers[^1].X + size)
                markers[^1].Changes.AddRange(changes);
            else
                markers.Add((x, [.. changes]));
        }

        return markers;
    }

    private void ShowCaptain(HeroInfo? captain)
    {
        if (captain is { HeroId: > 0 })
        {
            m_lbl_coordinate_LanguageText.text = m_UI_Model_CaptainHead.LoadHeadID(captain.HeroId, captain.HeroLv);
            return;
        }

        // Reached with a hero id of 0 and also when the report has no battles, as captain is then
        // null.
        m_UI_Model_CaptainHead.SetEmpty();
        m_UI_Model_CaptainHead.SetRare(1);
        m_lbl_coordinate_LanguageText.Set(NoHeroText);
    }

    private void ShowCurve(TroopCurve curve)
    {
        var (points, max) = (curve.GetFormulas(), curve.GetMaxArmyCount());
        m_lbl_chartnum3_LanguageText.text = ClientUtils.FormatComma(max);
        // The middle labels stand for two thirds and one third of the maximum: 1000 gives 667 and
        // 333.
        m_lbl_chartnum2_LanguageText.text = ClientUtils.FormatComma((long)MathF.Round(2f * max / 3));
        m_lbl_chartnum1_LanguageText.text = ClientUtils.FormatComma((long)MathF.Round(max / 3f));
        m_lbl_chartnum0_LanguageText.text = "0";
        m_lbl_starttime_LanguageText.text = Text(UtcText, UIHelper.GetShortTimeFormat(curve.warStartTime));
        m_lbl_endtime_LanguageText.text = Text(UtcText, UIHelper.GetShortTimeFormat(curve.warEndTime));
        m_img_polylinechart_PolyLineChart.Formulas = points;
        m_img_polylinechart_PolyLineChart.SetMeshDirty();
        PlaceOnCurve(m_img_point_start_PolygonImage, points[0]);
        PlaceOnCurve(m_img_point_end_PolygonImage, points[^1]);
        m_img_fail_PolygonImage.SetVisible(points[^1].heightPercent <= WipedOut);
    }

    private void PlaceOnCurve(PolygonImage mark, FunctionFormula point)
    {
        var height = m_img_polylinechart_PolyLineChart.RectTransform.Height;
        // The height is measured from the middle of the chart, and X is kept. On a chart 200 high,
        // 0.75 gives 50 and 0 gives -100.
        mark.RectTransform.AnchoredPosition = new Vector2(mark.RectTransform.AnchoredPosition.X, height * (point.heightPercent - 0.5f));
    }
}
