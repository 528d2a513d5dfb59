using Client;
using Engine.UI;
using Google.Protobuf;

namespace Launcher;

/// <summary>
/// Finds buttons that send what nobody can take back and do not say so, by <see cref="WidgetExtensions.OnOrder(Button, Action?)"/>: on them a
/// tap would count that was meant for something else.
/// </summary>
internal sealed class OrderWatch(ScriptDriver driver)
{
    /// <summary>The requests by which goods or troops leave, or something is begun, left or deleted.</summary>
    private static readonly HashSet<string> s_orders =
    [
        .. """
            ActivityExchange AwakSkill CancelResearch CancelTrain ChangeCamp CityBuyBuildQueueTime CityCancelBuilding CityCreateBuilding
            CityInstantUpgrageBuilding CityRemoveBuilding CityUpgradeBuidling ConstructGuildBuilding CreateGuildMarch CreateMarch
            DeleteDecree Disband DisbandGuildMarch ExchangeClearFogItem ExchangeHeroDebris GemToAp GuildAnswerApply GuildBuildingRemove
            GuildCancelApply GuildChangePosition GuildCreate GuildDismiss GuildGemDonate GuildGiftRemove GuildJoin GuildKickMember
            GuildQuit GuildRescourceDonate GuildSendMail GuildShopAddItem GuildShopBuyItem GuildTechnologyUpgrade HospitalFinishAtOnce
            HospitalTreatment InstantResearch InstantSpeedUp InstantTrain InstantUpRank IssueDecree ItemBuy ItemBuyAndUse ItemMultiUse
            ItemUse JoinMailOpera MailSendPrivate MarchCommand MoveCastle MultiMarch Outfire PutOutFire Recruit ReenforceKick
            RemovePeaceShield Rename RepairWall Research ResetTalent Scout SendChatMessage ShopBuyItem ShopRefresh StartWarMania SummonHoro
            SummonMonsterItem TalentSwitchIndex Train Transport UpRank UpgradeSkill UpgradeStar UpgradeTalent
            """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Select(name => $"MsgCL2GS{name}Request"),
    ];

    /// <summary>It hands its taps on to the button that the guide shows.</summary>
    private const string GuideTarget = "img_target";

    private ProtobufAp? _link;

    public static void Join(ScriptFile script) => script.Driver.FrameEnded += new OrderWatch(script.Driver).Follow;

    private void Follow()
    {
        if (FindProxy<NetProxy>()?.netClient is not { } link || link == _link)
            return;

        (_link, link.IsNetworkingViewerEnable) = (link, true);
        link.OnSendMessage += (_, request) => Check(request);
    }

    private void Check(IMessage request)
    {
        if (EventDispatcher.Clicked is { Name: not GuideTarget } clicked && s_orders.Contains(request.Descriptor.Name)
            && (clicked.Get<ITapRelay>()?.TakerAt(Input.PointerPosition) ?? clicked).Get<Button>() is { IsOrder: false })
            driver.Findings.Add($"{clicked}: sends {request.Descriptor.Name} and is no order, see OnOrder");
    }
}
