using Engine.Typography;
using Protomsg;

namespace Client;

/// <summary>Passes the map's changes of territory to its grid, and tells the player who has helped him.</summary>
public sealed class GuildGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(GuildGlobalMediator);

    private const int HelpedBuildingText = 730003;
    private const int HelpedResearchText = 730004;
    private const int HelpedHealingText = 730005;

    protected override void Listen()
    {
        On<IEnumerable<long>>(CmdConstant.LandObjTerritoryUpdate, ids => Proxy<TerritoryProxy>().UpdateTerritorisDelay(ids));
        // Joint(map): On<IEnumerable<LandObjDataBase>>(CmdConstant.LandObjTerritoryRemove, objects => Proxy<TerritoryProxy>().RemoveTerritoris(objects));
        On<MsgGS2CLGuildAssistUpdateNotice>(CmdConstant.AllianceOtherHelp, OtherHelpPlayer);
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
