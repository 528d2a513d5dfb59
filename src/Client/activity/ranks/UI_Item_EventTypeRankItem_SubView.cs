using Protomsg;

namespace Client;

/// <summary>A player or an alliance in the ranking of an event.</summary>
public partial class UI_Item_EventTypeRankItem_SubView
{
    internal const int TaggedText = 300030;

    private const int DisbandedText = 183015;

    public void Refresh(RankItemData data)
    {
        var isAlliance = data.Status == 1;
        var entry = data.RankData ?? data.StageRankData!;
        var who = entry.Misc ?? new RankMiscInfo();
        ShowRank(entry.Rank, m_lbl_rank_LanguageText, m_img_rank_PolygonImage);
        m_lbl_source_LanguageText.text = ClientUtils.FormatComma((long)entry.Score);
        m_lbl_name_LanguageText.text = isAlliance ? AllianceName(who.GuildShortName, who.GuildName) : NameOf(who);
        m_UI_Model_GuildFlag.SetVisible(isAlliance);
        m_UI_PlayerHead.SetVisible(!isAlliance);
        if (isAlliance)
            m_UI_Model_GuildFlag.setData(who.GuildIcon);
        else
            m_UI_PlayerHead.LoadPlayerIcon2(who.PlayerHead);
    }

    /// <summary>One that has been disbanded keeps its place, for those who have scored for it, but not its name.</summary>
    internal static string AllianceName(string tag, string name) => name.Length == 0 ? Text(DisbandedText) : Text(TaggedText, tag, name);

    internal static string NameOf(RankMiscInfo player) =>
        player.GuildShortName.Length > 0 ? Text(TaggedText, player.GuildShortName, player.PlayerName) : player.PlayerName;

    /// <summary>The first three have a medal, which bears their number.</summary>
    internal static void ShowRank(uint rank, LanguageText label, PolygonImage medal)
    {
        var hasMedal = rank <= RS.ActivityRankIconBg.Length;
        medal.SetVisible(hasMedal);
        label.SetVisible(!hasMedal);
        label.text = $"{rank}";
        if (hasMedal && rank > 0)
            ClientUtils.LoadSprite(medal, RS.ActivityRankIconBg[rank - 1]);
    }
}
