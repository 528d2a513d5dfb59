using Engine.Typography;
using Protomsg;

namespace Client;

/// <summary>
/// What the alliance's and the war's models hear from the rest of the client: the map's territory, help, a lost link.
/// </summary>
public sealed class GuildGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(GuildGlobalMediator);

    private const int HelpedBuildingText = 730003;
    private const int HelpedResearchText = 730004;
    private const int HelpedHealingText = 730005;

    protected override void Listen()
    {
        On(CmdConstant.LandObjTerritoryUpdate, ids => Proxy<TerritoryProxy>().UpdateTerritorisDelay(ids));
        On(CmdConstant.LandObjTerritoryRemove, gone => Proxy<TerritoryProxy>().RemoveTerritoris(gone));
        On(CmdConstant.AllianceOtherHelp, OtherHelpPlayer);
        On(CmdConstant.NetWorkReconnecting, ForgetTheMap);
    }

    /// <summary>The server sends anew what is still there, but never what has gone meanwhile.</summary>
    private static void ForgetTheMap()
    {
        // All windows close with the link, and none of them may bring the alliance's back.
        Proxy<AllianceProxy>().IsShowFromGuildMain = false;
        Proxy<AllianceProxy>().HolyLands.CleanHolyLandInfos();
        Proxy<TerritoryProxy>().CleanTerritory();
        Proxy<WarWarningProxy>().Clear();
        Proxy<ScoutProxy>().Clear();
    }

    private static void OtherHelpPlayer(MsgGS2CLGuildAssistUpdateNotice notice)
    {
        var request = notice.Detail.Data;
        var text = request.Items.Type switch
        {
            AssistType.KAssistTypeBuilding => HelpedBuildingText,
            AssistType.KAssistTypeScience => HelpedResearchText,
            AssistType.KAssistTypeCure => HelpedHealingText,
            _ => 0,
        };
        if (text == 0)
            return;

        Tip.CreateTip(text, RichText.Escape(notice.AssistPlayerName), $"{request.HelpCounts}/{request.MaxTimes}")
            .SetStyle(Tip.TipStyle.AllianceHelp)
            .SetHelpType(Tip.AllianceHelpType.Other)
            .Show();
    }
}
