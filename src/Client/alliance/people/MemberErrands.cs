/*
 * Checks whether the player can help an ally and opens the window for it, or shows a tip with the
 * reason why not. Sending troops takes two steps: SendTroops remembers the city and asks for its
 * garrison, and OnGarrisonKnown opens the window once that is known. Resources need no such wait.
 * Both ways hide the alliance's main window through IsShowFromGuildMain, so that it can be brought
 * back later.
 */
using Protomsg;

namespace Client;

/// <summary>What a player does for an ally, or about one: troops, resources, and sending them away.</summary>
internal sealed class MemberErrands
{
    private const int NoMarchText = 184030, NoTradingPostText = 184031, NoCityText = 184032;
    private const int RemoveTitle = 730163, RemoveQuestionText = 730164, ConfirmText = 730154, CancelText = 730155;

    /// <summary>The city whose garrison has been asked for.</summary>
    private CastleLandObjData? m_city;

    /// <param name="member">The <see cref="GuildMemberData"/>, or the player's id.</param>
    public static void AskToRemove(object member) => Alert.CreateAlert(RemoveQuestionText, Text(RemoveTitle))
        .SetLeftButton(() => UI.s_AllianceMemRemove.Show(member), Text(ConfirmText)).SetRightButton(null, Text(CancelText))
        .SetDestructive().Show();

    public void SendTroops(GuildMemberData member)
    {
        if (!IsCityKnown(member))
        {
            Refuse(NoCityText);
            return;
        }

        // Index 0 names no city to ask about, so this ends without a tip.
        if (member.CityObjectIndex == 0)
            return;

        // Set before the request, since OnGarrisonKnown does nothing without it. A second call
        // replaces the city, and only the latest one is opened.
        m_city = CityOf(member);
        Proxy<TroopProxy>().SendMonitorBuildArmy(m_city.objectId, isPrecheck: true);
    }

    public void OnGarrisonKnown()
    {
        // If the garrison of this city is not there yet, m_city stays set and a later call can
        // still open the window.
        if (m_city is not { } city || Proxy<TroopProxy>().GetReenforceInfo(city.objectId) == null)
            return;

        // Forgotten before the window opens, so that further garrison news does not open it again.
        m_city = null;
        Proxy<AllianceProxy>().IsShowFromGuildMain = true;
        UI.s_AllianceBuild.Show(city);
    }

    public void SendResources(GuildMemberData member)
    {
        // The first condition that fails picks the tip: troops, then the trading post, then the
        // ally's city.
        if (!Proxy<TroopProxy>().GetIsCityCreateTroop())
            Refuse(NoMarchText);
        else if (Proxy<CityBuildingProxy>().GetBuildingInfoByType(EnumCityBuildingType.TradingPost) == null)
            Refuse(NoTradingPostText);
        else if (!IsCityKnown(member))
            Refuse(NoCityText);
        else
        {
            Proxy<AllianceProxy>().IsShowFromGuildMain = true;
            UI.s_assitRes.Show((long)member.PlayerId);
        }
    }

    /// <summary>
    /// Goes by the minimap's positions, not by the member's CastlePos.
    /// </summary>
    private static bool IsCityKnown(GuildMemberData member) => Proxy<MinimapProxy>().MemberPos.ContainsKey((long)member.PlayerId);

    private static void Refuse(int textId) => Tip.CreateTip(textId, Tip.TipStyle.Middle).Show();

    /// <summary>
    /// Builds the city from the member's record, so it need not be loaded on the map. The
    /// alliance's id and tag are the player's own, which fits because the member is an ally.
    /// Without a CastlePos the position stays at its default.
    /// </summary>
    private static CastleLandObjData CityOf(GuildMemberData member)
    {
        var (alliance, (head, frame)) = (Proxy<AllianceProxy>(), TroopHelp.ParseHeadIdAndFrame(member.Head));
        return new CastleLandObjData
        {
            objectId = (long)member.CityObjectIndex,
            playerRid = (long)member.PlayerId,
            playerName = member.Name,
            objectPos = member.CastlePos == null ? default : PosHelper.ServerPosToClientV2(member.CastlePos),
            guildId = alliance.GetGuildId(),
            guildAbbName = alliance.GetGuildShortName(),
            headId = head,
            headFrameID = frame,
        };
    }
}
