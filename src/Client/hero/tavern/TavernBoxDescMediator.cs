/*
 * Fills a list with the name and percentage of each possible reward of one chest, under that
 * chest's title and picture. The rows are found by id, in a block of a thousand for each chest.
 */
using System.Globalization;

namespace Client;

/// <summary>The chances of a chest. It is opened with the chest's number.</summary>
public sealed class TavernBoxDescMediator(SceneObject go) : WindowMediator<TavernBoxDescView>(go)
{
    public const string NameMediator = nameof(TavernBoxDescMediator);

    private const int SilverTitle = 760031, GoldTitle = 760030, PercentText = 180357;
    private const int LinesPerBox = 1000;

    protected override void InitData()
    {
        var box = OpenData<int>();
        // Any number other than silver's gets the gold title and picture.
        var isSilver = box == (int)EnumBoxRewardType.Silver;
        view.m_UI_Model_Window_Type2.setWindowTitle(Text(isSilver ? SilverTitle : GoldTitle));
        view.m_UI_Model_Window_Type2.setCloseHandle(Close);
        ClientUtils.LoadSprite(view.m_img_box_PolygonImage, isSilver ? RS.TavernSilverBoxIcon : RS.TavernGoldBoxIcon);

        // Chest 2 would read ids 2000 to 2999. Reading stops at the first id without a row, so a
        // gap in the table hides all rows after it.
        var lines = Enumerable.Range(box * LinesPerBox, LinesPerBox)
            .Select(id => Data.Find<TavernProbilityDefine>(id)).TakeWhile(line => line != null).ToList();
        view.m_sv_list_ListView.Fill<UI_Item_TavernBoxDescView>(lines.Count, (row, i) =>
        {
            // A decimal keeps 0.246 from becoming 24.600002.
            var chance = decimal.Parse(lines[i]!.probability, CultureInfo.InvariantCulture);
            row.m_lbl_lbl1_LanguageText.Set(lines[i]!.l_nameID);
            row.m_lbl_lbl2_LanguageText.Set(PercentText, (double)(chance * 100));
        });
    }
}
