using Engine.UI;

namespace Client;

/// <summary>
/// The table of all levels of a type of building, or of a technology, in a list under a row of titles. It is made when it is first shown.
/// </summary>
public sealed class BuildingLevelTable(
    Func<List<string>> readTitles, Func<List<List<string>>> readRows, RectTransform titleHolder, ListView list)
{
    private const int FewestColumns = 2;

    private static readonly string[] s_widths = ["Two", "Three", "Four", "Five", "Six"];

    private List<List<string>>? m_contentList;
    private int m_level;

    public BuildingLevelTable(BuildingStatistics statistics, RectTransform titleHolder, ListView list)
        : this(() => statistics.Titles, statistics.ReadBuildLevelInfo, titleHolder, list)
    {
    }

    /// <summary>Marks the row of a level.</summary>
    /// <param name="level">Of the building.</param>
    /// <param name="ready">Shows the page of the table, which is filled by then.</param>
    public void ShowLevelInfo(int level, Action ready)
    {
        m_level = level;
        if (m_contentList != null)
        {
            list.ForceRefresh();
            ready();
            return;
        }

        var titles = readTitles();
        if (s_widths.ElementAtOrDefault(titles.Count - FewestColumns) is not { } width)
        {
            Log.Error($"异常 count:{titles.Count}");
            return;
        }

        m_contentList = readRows();
        var (titleAsset, rowAsset) = ($"UI_Item_BuildingLevelData_Title_{width}", $"UI_Item_BuildingLevelData_Info_{width}");
        ClientUtils.PreLoadRes(list.Object, [titleAsset, .. list.ItemPrefabDataList], (Dictionary<string, SceneObject> assets) =>
        {
            var head = assets[titleAsset].Copy(titleHolder.Object).ViewAs<ItemBuildingLevelDataTitleSixView>();
            Write(titles, head.m_lbl_name1_LanguageText, head.m_lbl_name2_LanguageText, head.m_lbl_name3_LanguageText,
                head.m_lbl_name4_LanguageText, head.m_lbl_name5_LanguageText, head.m_lbl_name6_LanguageText);
            list.SetInitData(assets, new ListView.FuncTab { ItemEnter = ListViewItemByIndex, GetItemPrefabName = _ => rowAsset });
            list.FillContent(m_contentList.Count);
            ready();
            list.ScrollList2IdxCenter(m_level - 1, autoScroll: false);
        });
    }

    private static void Write(List<string> cells, params LanguageText[] labels)
    {
        foreach (var (label, cell) in labels.Zip(cells))
            label.text = cell;
    }

    private void ListViewItemByIndex(ListView.ListItem item)
    {
        var row = item.go.ViewAs<ItemBuildingLevelDataSixView>();
        Write(m_contentList![item.index], row.m_lbl_name1_LanguageText, row.m_lbl_name2_LanguageText, row.m_lbl_name3_LanguageText,
            row.m_lbl_name4_LanguageText, row.m_lbl_name5_LanguageText, row.m_lbl_name6_LanguageText);
        row.m_img_select_PolygonImage.SetVisible(item.index + 1 == m_level);
    }
}
