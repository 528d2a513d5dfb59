/*
 * Heads one past contest with its number and start day and lists its entries by rank, whatever
 * order they came in; the index in that sorted list decides which rows have a background.
 */
using Protomsg;

namespace Client;

/// <summary>One past contest with its best lords.</summary>
public partial class UI_Item_StrongerPlayerRank_SubView
{
    private const int NumberText = 762198, DateText = 100717;

    public void Refresh(CommandHistoryRankboard contest, int number)
    {
        var places = contest.Data.OrderBy(place => place.Rank).ToList();
        m_lbl_name_LanguageText.Set(NumberText, number);
        m_lbl_time_LanguageText.Set(DateText, Dates.Day(ServerTimeModule.Instance.ConvertToUTCTime((long)contest.StartTime)));
        m_sv_list_item_ListView.Fill<UI_Item_EventTypeRankItem_2_SubView>(places.Count, (row, index) => row.Refresh(places[index], index));
    }
}
