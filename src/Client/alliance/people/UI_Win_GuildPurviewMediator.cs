/*
 * Shows one row for each right in the alliance proxy's table, with a mark for every rank that
 * holds it. It only displays and changes nothing.
 */
namespace Client;

/// <summary>The table of what each rank may do.</summary>
public sealed class UI_Win_GuildPurviewMediator(SceneObject go) : WindowMediator<UI_Win_GuildPurviewView>(go)
{
    private const int TitleText = 730177;

    protected override void BindUIData()
    {
        view.m_UI_Model_Window_Type3.setWindowTitle(Text(TitleText));
        view.m_sv_list_ListView.Fill<UI_Item_GuildPurviewView, AllianceMemberJurisdictionDefine>(
            Proxy<AllianceProxy>().GetGuildJurisdictions(), FillRow);
    }

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type3.setCloseHandle(Close);

    private static void FillRow(UI_Item_GuildPurviewView row, AllianceMemberJurisdictionDefine right)
    {
        row.m_lbl_titleName_LanguageText.Set(right.l_typeID);
        PolygonImage[] marks =
            [row.m_img_r1_PolygonImage, row.m_img_r2_PolygonImage, row.m_img_r3_PolygonImage, row.m_img_r4_PolygonImage, row.m_img_r5_PolygonImage];
        // Marks and entries match by position: [0, 0, 0, 1, 1] shows the last two. A list that is
        // too short yields 0, which hides the mark.
        for (var i = 0; i < marks.Length; i++)
            marks[i].SetVisible(right.rank.ElementAtOrDefault(i) > 0);
    }
}
