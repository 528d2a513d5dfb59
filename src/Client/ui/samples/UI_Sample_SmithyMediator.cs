/*
 * Sets up a hero with equipment, a bag and a running queue of materials, then shows the smithy's
 * windows and some widgets on them. InitData must finish first, since BindUIData reads the hero
 * and the queue back from the proxies. The buttons open the windows, and two of them go through
 * AtTheForge, which hands the forge an action that plays the server's answer. Equipment is tied to
 * a hero from both sides, by the hero's slots and by the piece in the bag.
 */
using SprotoType;

namespace Client;

/// <summary>Feeds the smithy's screens with the answers that no server gives, and shows the heroes' spare widgets.</summary>
public sealed class UI_Sample_SmithyMediator(SceneObject go) : WindowMediator<UI_Sample_SmithyView>(go)
{
    public static readonly UIInfo Window = new(UI_Sample_SmithyView.VIEW_NAME, typeof(UI_Sample_SmithyView), UI.s_popWin);

    private const int Sword = 402002000, Helmet = 402002001, Armour = 402002002, Ring = 402002006, Iron = 401000101, Hide = 401000201;
    /// <summary>
    /// Infantry and Cavalry are talents: Wear writes them to a piece's Exclusive, and
    /// ShowTalentCard looks for Infantry in gainTree.
    /// </summary>
    private const int Edric = 1001, Samira = 1002, Infantry = 101, Cavalry = 102;
    private const int EquipmentTab = 4;

    private static BagProxy Bag => Proxy<BagProxy>();

    protected override void InitData()
    {
        // Must come first, because Bag is read from here on and needs its proxy.
        UI_Sample_ItemsMediator.RegisterModels();
        // Each proxy has its own check, as another sample may have registered one without the
        // other.
        if (FindProxy<HeroProxy>() == null)
            AppFacade.GetInstance().RegisterProxy(new HeroProxy());
        if (FindProxy<TroopProxy>() == null)
            AppFacade.GetInstance().RegisterProxy(new TroopProxy());
        // Puts six of each piece of equipment in the bag before Wear runs, since Wear expects to
        // find its piece there.
        foreach (var item in Data.All<ItemDefine>().Where(item => item.tab == EquipmentTab))
            Bag.UpdateItem(new() { Info = new() { ItemId = (uint)item.item_id, Count = 6 } });

        Proxy<HeroProxy>().InitHeroInfo(new() { HeroId = Edric, HeroLv = 35, Star = 4 }, isLoginInit: true);
        // The hero has to be initialised by now, or there would be no data to write to. Wear marks
        // the piece in the bag and returns its id, which fills the hero's slot.
        var worn = Proxy<HeroProxy>().GetHeroByID(Edric)!.data!;
        (worn.weapon, worn.head, worn.breastPlate) = (Wear(Sword, Edric, Infantry), Wear(Helmet, Edric, Cavalry), Wear(Armour, Edric, 0));
        // The returned id is dropped: the ring is marked as Samira's in the bag, with no slot set
        // on a hero.
        Wear(Ring, Samira, Cavalry);
        Proxy<PlayerProxy>().UpdateRoleInfo(new RoleInfo { rid = Proxy<PlayerProxy>().Rid, name = "Aldric", createTime = ServerNow }, null);
        // With 1,200 gone and 2,400 to go, the queue stands at a third of its 3,600.
        Proxy<PlayerProxy>().CurrentRoleInfo.materialQueue = new QueueInfo
        {
            beginTime = ServerNow - 1200, finishTime = ServerNow + 2400,
            produceItems = [new() { itemId = Iron, itemNum = 1 }, new() { itemId = Hide, itemNum = 2 }],
            completeItems = [new() { itemId = Hide, itemNum = 1 }, new() { itemId = Iron, itemNum = 1 }],
        };
    }

    protected override void BindUIData()
    {
        // Relies on the queue from InitData, as the result is used without a check for null.
        view.m_pop1.SetCollectMaterialInfo(Proxy<PlayerProxy>().GetCurProduceItems()!, null);
        view.m_pop2.SetCanForgeInfo();
        view.m_pop3.SetCanMixDrawingMaterial();
        view.m_UI_Item_EquipUseSmall.ShowThumbnails(Proxy<HeroProxy>().GetHeroByID(Edric)!);
        view.m_UI_Item_TavernRewardProb.RefreshItem(new BoxPreviewRewardData { ShowType = (int)EnumBoxRewardType.Gold });
        view.m_UI_Item_TavernRewardProb.AddBtnListener();
        view.m_UI_Item_TavernMulRewardCol.RefreshItems(TavernRewards.InGridOrder(new RecruitRewardsInfo
        {
            HeroInfo = [new() { RewardType = EnumRewardType.Hero, Id = Samira, Number = 2 }],
            ItemInfo = [new() { RewardType = EnumRewardType.Item, Id = Iron, Number = 1200 }],
        }));
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Interface.OnClick(Close);
        UI_Sample_HubMediator.Offer(view.m_btn_page1, "Queue", () => UI.s_Material.Show());
        // Plays the server's reply by sending the notification that carries it, here with
        // exclusive set to true.
        UI_Sample_HubMediator.Offer(view.m_btn_page2, "Talent", () => AtTheForge(() =>
            AppFacade.GetInstance().SendNotification("417", new Build_CheckMakeEquip.response { exclusive = true })));
        // Seven is one more than InitData put in, so the bag gains a sword. A second press sends
        // seven again and adds none until the window is reopened.
        UI_Sample_HubMediator.Offer(view.m_btn_page3, "Success", () => AtTheForge(() =>
            Bag.UpdateItem(new() { Info = new() { ItemId = Sword, Count = 7 } })));
        UI_Sample_HubMediator.Offer(view.m_btn_page4, "Worn", () => UI.s_captainEquip.Show(Proxy<HeroProxy>().GetHeroByID(Edric)));
        UI_Sample_HubMediator.Offer(view.m_btn_page5, "Talent card", ShowTalentCard);
    }

    private void ShowTalentCard()
    {
        var card = view.m_UI_Item_TalentSpecialPop;
        // Keeps the rows of one talent, the first found in the Infantry tree, with one row per
        // level. First throws if the tree has no rows.
        var talent = Data.All<HeroTalentGainTreeDefine>().Where(row => row.gainTree == Infantry).GroupBy(row => row.ID).First().ToList();
        card.SetVisible(true);
        card.m_lbl_title_LanguageText.Set(talent[0].nameID);
        // The description comes from the talent's last row, while the title above comes from its
        // first.
        card.m_lbl_mes_LanguageText.Set(talent[^1].descID);
        // The number is score times level, so a score of 5 at level 3 would read +15.
        card.m_sv_talentList_ListView.Fill<UI_Item_TalentSpecialText_SubView, HeroTalentGainTreeDefine>(talent, (row, level) =>
        {
            row.m_lbl_lv_LanguageText.text = $"{level.level}";
            row.m_lbl_message_LanguageText.Set(level.nameID);
            row.m_lbl_num_LanguageText.text = $"+{level.score * level.level}";
        });
    }

    /// <summary>The forge opens on the sword, and then hears the answer.</summary>
    private static void AtTheForge(Action answer) => UI.s_Equip.Show(new FunctionJumpData(new OpenUiDefine { UIType = 1 }, Sword), answer);

    /// <summary>
    /// Ties a piece in the bag to a hero and a talent, where 0 is passed for the armour, and
    /// returns the item's id so that a call can fill a slot directly.
    /// </summary>
    private static int Wear(int itemId, int heroId, int talent)
    {
        var piece = Bag.GetEquipItemInfo(itemId)!;
        (piece.HeroID, piece.Exclusive) = (heroId, talent);
        return itemId;
    }
}
