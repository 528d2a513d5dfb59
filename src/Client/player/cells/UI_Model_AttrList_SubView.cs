namespace Client;

/// <summary>A few lines of attributes, each with its value and what an upgrade adds. It is as high as its lines.</summary>
public partial class UI_Model_AttrList_SubView
{
    private const float LineHeight = 40;
    private const float Padding = 20;
    private const int PercentText = 300102;
    private const int PercentAndGainText = 300103;
    private const int ValueAndGainText = 300104;
    private const int ValueAndLossText = 180365;

    private readonly List<AttrInfo> m_attrs = [];

    public void ClearAllData() => m_attrs.Clear();

    /// <param name="lanID">The text of its name.</param>
    /// <param name="crrValue">Its value now.</param>
    /// <param name="nextValue">What the upgrade adds, or nothing.</param>
    /// <param name="p">Both are percentages.</param>
    public void AddAttr(int lanID, string crrValue, string nextValue, bool p = false) =>
        m_attrs.Add(new AttrInfo { LanguageID = lanID, CrrValue = crrValue, NextValue = nextValue, IsPerctangle = p });

    public void AddGuildAttr(int lanID, string crrValue) => AddAttr(lanID, crrValue, "");

    public void RefreshUI()
    {
        AttrInfo[] lines = [.. m_attrs];
        m_root_RectTransform.Height = (LineHeight * lines.Length) + Padding;
        m_sv_list_view_ListView.Fill<UI_Model_AttrItemView>(lines.Length, (row, i) =>
        {
            row.m_lbl_name_LanguageText.Set(lines[i].LanguageID);
            row.m_lbl_crrVaule_LanguageText.text = ValueOf(lines[i]);
            row.m_pl_line_PolygonImage.SetVisible(i < lines.Length - 1);
        }, rewind: true);
    }

    private static string ValueOf(AttrInfo line) => line.NextValue switch
    {
        null or "" => Show(line, line.CrrValue),
        ['-', ..] => Text(ValueAndLossText, Show(line, line.CrrValue), Show(line, line.NextValue)),
        _ => Text(line.IsPerctangle ? PercentAndGainText : ValueAndGainText, line.CrrValue, line.NextValue),
    };

    private static string Show(AttrInfo line, string value) => line.IsPerctangle ? Text(PercentText, value) : value;
}
