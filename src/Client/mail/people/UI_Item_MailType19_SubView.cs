/*
 * Shows the text of the first mail, with links that fly to a place, and under it a row for each
 * rewarded player. Content of another type than SummonContent gives no rows.
 */
using Protomsg;

namespace Client;

/// <summary>A summoned monster has fallen: who has got what for it.</summary>
public partial class UI_Item_MailType19_SubView : IMailBody
{
    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_lbl_mes_link_LinkImageText.SetLinked(MailTexts.BodyOf(mails[0], kind), MailLinks.FlyToPlace);
        var hunters = (MailBody.Of(mails[0]).content as SummonContent)?.PlayerRewards ?? [];
        m_UI_Item_MailType19List.Repeat(hunters.Count, (row, i) =>
        {
            row.m_UI_Model_PlayerHead.LoadPlayerIcon2(hunters[i].Head);
            row.m_lbl_name_LanguageText.text = MailBody.Plain(hunters[i].PlayerName);
            // Rewards after the fifth are not drawn, since RefreshRewardGroup stops there.
            row.m_UI_Item_MailRankReward.RefreshRewardGroup(Proxy<RewardGroupProxy>().GetRewardDataByRewardInfo(hunters[i].Ress));
        });
    }
}
