/*
 * Chooses the name of the frame sprite for a troop from its owner, its camp and whether it fights
 * the player's side. GetArmyRare serves marches, and GetFightArmyRare serves whatever fights,
 * handing owned objects that are not singled out earlier to its overload, which compares guild and
 * Rid with the player's. These methods only return a name; they load nothing.
 */
namespace Client;

// The frames that tell on whose side a troop is.
public partial class UI_Model_CaptainHead_SubView
{
    /// <summary>The frame of a march.</summary>
    public static string GetArmyRare(LandObjDataBase? armyData)
    {
        if (armyData == null)
            return RS.HudHeroWhite;
        if (armyData is IEntityOwnerData { IsPlayerHave: true })
        {
            // A rally can count as the player's own while another Rid leads it; that case turns
            // the green frame blue.
            var isLedByAnother = armyData is ArmyLandObjData { isRally: true } rally && rally.playerRid != Proxy<PlayerProxy>().Rid;
            return isLedByAnother ? RS.HudHeroBlue : RS.HudHeroGreen;
        }

        // While a guide runs, a troop that is not the player's is blue whatever its real camp, so
        // red cannot appear.
        return (GuideProxy.IsGuideing ? HUDHelp.TroopCampColor.Blue : HUDHelp.GetTroopCampColor(armyData)) switch
        {
            HUDHelp.TroopCampColor.Blue => RS.HudHeroBlue,
            HUDHelp.TroopCampColor.Red => RS.HudHeroRed,
            _ => RS.HudHeroWhite,
        };
    }

    /// <summary>The frame of whatever fights on the map.</summary>
    public static string GetFightArmyRare(LandObjDataBase data)
    {
        if (data.objectType is RssType.Monster or RssType.BarbarianCitadel or RssType.Guardian
            or RssType.SummonAttackMonster or RssType.SummonConcentrateMonster)
            return RS.MonsterFightArmyFrame;
        if (data is not IEntityOwnerData owner)
            return RS.OtherMapFightFrame;

        return owner.PlayerRid != Proxy<PlayerProxy>().Rid && MarchTargets.IsFoughtByUs(data.objectId)
            ? RS.MonsterFightArmyFrame
            : GetFightArmyRare(owner.GuildId, owner.PlayerRid);
    }

    public static string GetFightArmyRare(long guildID, long rid)
    {
        if (guildID == 0 && rid == 0)
        {
            CoreUtils.logService.Warn("战斗头像边框数据获取错误！！所属Rid和联盟ID都为0");
            return "";
        }

        var player = Proxy<PlayerProxy>();
        if (rid == player.Rid)
            return RS.PlayerFightArmyFrame;
        // Guild 0 is ruled out first, or two players without a guild would pass as allies.
        return guildID != 0 && guildID == player.GuildId ? RS.AllianceFightArmyFrame : RS.OtherMapFightFrame;
    }
}
