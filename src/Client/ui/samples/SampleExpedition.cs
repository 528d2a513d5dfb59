/*
 * Lets the expedition be played locally by answering its requests in place of a server. Open makes
 * the player, aims the camera, installs Answer as the proxy's Answerer and shows the window once
 * the world is loaded. Answer picks a reply by the type of the request and sends it as a
 * notification under that request's tag name. The running battle is kept in m_battle between the
 * challenge, the marches and the exit, while chests and the shop change the player's role data
 * directly.
 */
using SprotoType;
using Tag = SprotoType.RoleInfo.RoleInfoTag;

namespace Client;

/// <summary>Plays the expedition without a server: a made-up player has his troops ready, and each request is answered at once.</summary>
public sealed class SampleExpedition
{
    private const long Player = 1;
    private const int TownHall = 6, HeroLevel = 40, Medals = 640, DaysToNextHead = 2;

    private static readonly int[] s_heroes = [1001, 1002, 1004, 1005, 1007, 1010];

    /// <summary>
    /// Null until the first challenge, which is why marches and exits use a null-conditional call.
    /// Each new challenge replaces it.
    /// </summary>
    private SampleBattle? m_battle;

    private static ExpeditionProxy Expedition => Proxy<ExpeditionProxy>();

    private static RoleInfoEntity Role => Proxy<PlayerProxy>().CurrentRoleInfo;

    /// <param name="won">How many stages the player has won.</param>
    public static void Open(int won)
    {
        SampleWindows.Hub.Close();
        Notify(CmdConstant.ResetSceneCmd);
        // The player has to exist before the window is shown, since the stages, medals and shop
        // are read from the role made here.
        MakePlayer(won);
        var camera = WorldMainCamera.Instance!;
        camera.ResetCamera(WorldMainCamera.cameraInfoItem.FromTable());
        camera.SetCameraDxf(camera.getCameraDxf("FTE_Scout"), WorldMainCamera.INVALID_FLOAT_VALUE);
        camera.ViewTerrainPos(1630, 1480, WorldMainCamera.INVALID_FLOAT_VALUE);
        // The delegate holds on to this new instance, and with it the battle, so each opening
        // starts without one. It is set before the window can send a request.
        Expedition.Answerer = new SampleExpedition().Answer;
        TerrainManager.Instance!.LoadWorld(() => UI.s_expeditionFight.Show());
    }

    /// <summary>
    /// Stages 1 to won count as finished. With 3, stage 1 has three stars and its reward taken,
    /// stage 2 has three stars and the reward open, and stage 3 has two stars. With 0 the
    /// dictionary is empty; a negative number makes Enumerable.Range throw.
    /// </summary>
    private static void MakePlayer(int won)
    {
        var player = Proxy<PlayerProxy>();
        player.LoginRole(Player);
        player.UpdateRoleInfo(
            new RoleInfo
            {
                rid = Player, name = "Aldric", createTime = ServerNow, expeditionCoin = Medals,
                expeditionInfo = Enumerable.Range(1, won).ToDictionary(
                    id => (long)id, id => new ExpeditionInfo { id = id, star = id == 3 ? 2 : 3, reward = id == 1, finishTime = ServerNow }),
                expedition = new Expedition
                {
                    shopItem = new[] { 1, 4, 6, 8, 9, 12 }.ToDictionary(
                        id => (long)id, id => new Expedition.ShopItem { itemId = id, buyCount = id == 6 ? 1 : 0 }),
                },
                historySoldiers = new[] { 10102, 10202, 10302 }.ToDictionary(id => (long)id, Recruits),
            },
            [(long)Tag.expeditionCoin, (long)Tag.expeditionInfo, (long)Tag.expedition, (long)Tag.historySoldiers]);
        player.Denar = 900;
        Proxy<CurrencyProxy>().UpdateCurrency();
        Proxy<PlayerAttributeProxy>().UpdateCityBuildInfo(1, (long)EnumCityBuildingType.TownCenter, TownHall);
        foreach (var hero in s_heroes)
            Proxy<HeroProxy>().InitHeroInfo(new() { HeroId = (uint)hero, HeroLv = HeroLevel, Star = 3 }, isLoginInit: true);

        static SoldierInfo Recruits(int id) => SoldierInfos.Of(Data.Get<TroopDefine>(id), 6000);
    }

    private void Answer(object request)
    {
        // A request of a type not listed here gets no reply and changes nothing.
        switch (request)
        {
            case Expedition_ExpeditionChallenge.request challenge:
                // The battle is created first, then the reply with its end time goes out, and only
                // then does it begin, so listeners learn of the challenge before anything happens
                // in it.
                m_battle = new SampleBattle((int)challenge.id);
                AppFacade.GetInstance().SendNotification(Expedition_ExpeditionChallenge.TagName, new Expedition_ExpeditionChallenge.response
                {
                    id = challenge.id, endTime = ServerNow + SampleBattle.Seconds,
                });
                m_battle.Begin();
                break;
            case Expedition_March.request order:
                m_battle?.Order(order);
                break;
            case Expedition_Exit.request:
                m_battle?.End();
                AppFacade.GetInstance().SendNotification(Expedition_Exit.TagName, new Expedition_Exit.response { result = true });
                break;
            case Expedition_OneKeyAward.request award:
                OpenChests(award);
                break;
            case Shop_GetLimitHeroInfo.request:
                // The next refresh lies 2 * 86400 = 172800 seconds ahead, counted anew from the
                // moment of each request.
                AppFacade.GetInstance().SendNotification(Shop_GetLimitHeroInfo.TagName, new Shop_GetLimitHeroInfo.response
                {
                    id = 1, nextRefreshTime = ServerNow + (DaysToNextHead * 86400),
                });
                break;
            case Shop_RefreshExpeditionStore.request:
                // The counts change before the reply is sent, so that whoever hears it reads the
                // new state. Item 6, which starts with one purchase, goes back to 0.
                Role.expedition!.refreshCount++;
                foreach (var offer in Role.expedition.shopItem!.Values)
                    offer.buyCount = 0;
                AppFacade.GetInstance().SendNotification(Shop_RefreshExpeditionStore.TagName, new Shop_RefreshExpeditionStore.response { result = true });
                break;
            case Shop_BuyExpeditionStore.request order:
                Sell(order);
                break;
        }
    }

    private static void OpenChests(Expedition_OneKeyAward.request award)
    {
        // Without an id the request covers every finished stage, with one just that stage. The |=
        // keeps a reward that was already taken.
        foreach (var level in Role.expeditionInfo!.Values.Where(level => !award.HasId || level.id == award.id))
            level.reward |= ExpeditionProgress.HasChest(level);
        // This sum and the one in rewardInfo below are the same 60 medals and have to be changed
        // together. It is paid once for each request, not for each chest: 640 becomes 700.
        Role.expeditionCoin += 60;
        AppFacade.GetInstance().SendNotification(Expedition_OneKeyAward.TagName, new Expedition_OneKeyAward.response
        {
            id = award.id, rewardInfo = new RewardInfo { expeditionCoin = 60, food = 5000 },
        });
        Notify(CmdConstant.PlayerExpeditionInfoChange);
    }

    private static void Sell(Shop_BuyExpeditionStore.request order)
    {
        // Only orders of this type change the purchase count and the medals; any other type just
        // gets the positive reply.
        const int Goods = 2;
        if (order.type == Goods)
        {
            // The item must be one of the ids put into shopItem by MakePlayer, because the lookup
            // has no fallback.
            Role.expedition!.shopItem![order.itemId].buyCount++;
            Role.expeditionCoin -= Data.Get<ExpeditionShopDefine>((int)order.itemId).price;
        }

        AppFacade.GetInstance().SendNotification(Shop_BuyExpeditionStore.TagName, new Shop_BuyExpeditionStore.response { result = true });
    }
}
