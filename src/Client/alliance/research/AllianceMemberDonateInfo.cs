using Protomsg;

namespace Client;

/// <summary>What the mail about the ranking of donors shows.</summary>
public sealed class AllianceMemberDonateInfo
{
    public List<PlayerGuildRank> DonateInfoList = [];
    public float Height;
    public AllianceDonateRankingDefine? DonateRankingDefine;
}
