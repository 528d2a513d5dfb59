/*
 * Reports what happened to an alliance building, from the first mail. Refresh reduces four kinds
 * of body to one shape, a caption, a player and a cost, and the rest works on that alone. The cost
 * panel and the player panel are shown or hidden independently.
 */
using Protomsg;

namespace Client;

/// <summary>What has become of one of the alliance's buildings, through whom, and at what cost.</summary>
public partial class UI_Item_MailType7_SubView : IMailBody
{
    private const int BuiltByText = 570074, DemolishedByText = 570097, AttackedByText = 570098;

    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_lbl_mes_LinkImageText.SetLinked(MailTexts.BodyOf(mails[0], kind), MailLinks.FlyToPlace);
        (int Caption, ScoutPlayerBase? Player, ResourceSet? Cost) deed = MailBody.Of(mails[0]).content switch
        {
            GuildBuildingFinishContent it => (BuiltByText, it.Player, it.Ress),
            GuildBuildingDestroyedOnBuildContent it => (BuiltByText, it.Player, it.Ress),
            GuildBuildingRemoveContent it => (DemolishedByText, it.Player, null),
            GuildBuildingBeAttackedContent it => (AttackedByText, it.Player, null),
            _ => (0, null, null),
        };
        // A missing cost becomes an empty list, and zero amounts are dropped: 500 of one resource
        // and 0 of another leave one entry.
        var cost = (deed.Cost?.Res ?? []).Where(each => each.Value > 0).Select(each => ((int)each.SubType, (long)each.Value)).ToList();
        m_pl_node2.SetVisible(cost.Count > 0);
        m_pl_node2.Refresh(cost);
        m_pl_node1.SetVisible(deed.Player != null);
        // Caption 0 comes only with a null player, so it never reaches the label below.
        if (deed.Player is not { } player)
            return;

        m_lbl_build_LanguageText.Set(deed.Caption);
        // Only an attacker is shown with an alliance's short name; a builder or demolisher gets
        // null.
        m_lbl_name_LanguageText.text =
            MailBody.PlayerName(player.PlayerName, deed.Caption == AttackedByText ? player.Guild?.GuildShortName : null);
        m_UI_PlayerHead.LoadPlayerIcon2(player.Head);
    }
}
