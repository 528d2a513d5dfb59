/*
 * Fills one row of a past contest's roll with the name and medal rules of
 * UI_Item_EventTypeRankItem_SubView, and gives rows of even index, the first included, a
 * background.
 */
using Protomsg;

namespace Client;

/// <summary>A place in the roll of a past contest.</summary>
public partial class UI_Item_EventTypeRankItem_2_SubView
{
    public void Refresh(CommandRankInfo entry, int index)
    {
        m_img_bg_PolygonImage.SetVisible(index % 2 == 0);
        m_lbl_name_LanguageText.text = UI_Item_EventTypeRankItem_SubView.NameOf(entry.Data.Misc);
        m_lbl_source_LanguageText.text = ClientUtils.FormatComma((long)entry.Data.Score);
        UI_Item_EventTypeRankItem_SubView.ShowRank(entry.Rank, m_lbl_rank_LanguageText, m_img_rank_PolygonImage);
    }
}
