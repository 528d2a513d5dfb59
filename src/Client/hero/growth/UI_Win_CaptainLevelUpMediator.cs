using Protomsg;
using static Client.ClientUtils;

namespace Client;

/// <summary>What the level window is opened with.</summary>
public sealed record CaptainLevelUpViewData(HeroProxy.Hero Captain);

/// <summary>Feeds experience items to a hero, one at a time or as many as the next level takes.</summary>
public sealed class UI_Win_CaptainLevelUpMediator(SceneObject go) : WindowMediator<UI_Win_CaptainLevelUpView>(go)
{
    private const int NeedsStarText = 145019, HighestText = 1970172, TooFewText = 145022, WasteText = 145023, QuickUseText = 145048;

    private HeroProxy.Hero m_hero = null!;
    private ExperienceBar m_bar = null!;
    private List<ItemDefine> m_listAddExpItems = [];
    private ItemDefine? m_selected;

    /// <summary>So many of it are offered at once.</summary>
    private int m_batch;
    private HeroUpData? m_heroUpData;

    private static BagProxy Bag => Proxy<BagProxy>();

    /// <summary>Tells the player if the hero can rise no further.</summary>
    public static bool CheckCanAddExp(HeroProxy.Hero hero)
    {
        if (!CanRise(hero))
            Tip.CreateTip(hero.IsMaxLevel() ? HighestText : NeedsStarText).Show();
        return CanRise(hero);
    }

    /// <summary>What would be left of a gain once every level up to the star's limit is filled.</summary>
    public static long GetExceedExp(HeroProxy.Hero hero, long gain)
    {
        var left = hero.exp + gain;
        var limit = HeroRules.StarRow(Data, hero.config, hero.star)?.starLimit ?? 0;
        for (var level = hero.level; level < limit && HeroRules.LevelRow(Data, hero.config, level + 1) is { } next; level++)
            left -= next.exp;
        return Math.Max(left, 0);
    }

    public override void Update() => m_bar.Update();

    protected override void Listen()
    {
        On(CmdConstant.HeroExpAdd, heroId =>
        {
            if (heroId == m_hero.config.hero_id)
                OnAddExpSuccess();
        });
        On(CmdConstant.UpdateHero, () =>
        {
            RefreshList();
            m_bar.CatchUp();
        });
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        m_hero = OpenData<CaptainLevelUpViewData>().Captain;
        m_bar = new ExperienceBar(view, m_hero);
        RefreshList();
    }

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type1.setCloseHandle(Close);

    private static bool CanRise(HeroProxy.Hero hero) => !hero.IsMaxLevel() && !hero.IsLevelLimitByStar();

    private static long GetAddExpValue(ItemDefine? item, long count) => count * (item?.data1.FirstOrDefault() ?? 0);

    private static bool IsExperience(ItemDefine item) =>
        item is { type: (int)ItemType.KItemTypeFunction, subType: (int)ItemFunctionSubType.KItemSubTypeHeroLevelExp };

    private void RefreshList()
    {
        m_listAddExpItems = [.. Data.All<ItemDefine>().Where(item => IsExperience(item) && Bag.GetItemNum(item.item_id) > 0)];
        view.m_sv_list_ListView.FillSteadily<UI_Item_StandardUseItemView, ItemDefine>(
            m_listAddExpItems, item => (item.item_id, null), ItemEnter, emptyNote: view.m_lbl_NoneUse_LanguageText);
    }

    private void ItemEnter(UI_Item_StandardUseItemView row, ItemDefine item)
    {
        var button = row.m_UI_Model_StandardButton_MiniBlue.gameObject;
        var isTapped = m_batch > 0 && PointerRest.IsOn(button);
        row.Show(item);
        row.OfferUse(PieceByPiece(item.item_id, () => UseExpItem(item, 1)));
        if (item != m_selected || !CanRise(m_hero) || getQuickUseCount(item) == 0)
            return;

        // Whoever taps on uses as many each time as he has read there.
        var needed = getQuickUseCount(item);
        var count = isTapped ? Math.Min(m_batch, needed) : needed;
        PointerRest.WhenLeft(button, count < needed ? RefreshList : null);
        m_batch = count;
        row.OfferBatch(count, InTurn((m_hero.config, item, count), () => UseExpItem(item, Math.Min(count, getQuickUseCount(item)))));
        row.m_UI_Model_StandardButton_MiniBlue.SetText(Text(QuickUseText, count));
    }

    /// <summary>As many as reach the next level, or all that the player has. A full bar still takes one to turn over.</summary>
    private int getQuickUseCount(ItemDefine item)
    {
        var lacking = (m_hero.nextLevelConfig?.exp ?? 0) - m_hero.exp;
        return (int)Math.Min(Bag.GetItemNum(item.item_id), Math.Max(1, Math.Ceiling((double)lacking / GetAddExpValue(item, 1))));
    }

    private void UseExpItem(ItemDefine item, int count)
    {
        if (count == 0 || !CheckCanAddExp(m_hero))
            return;

        if (item != m_selected)
            m_batch = 0;
        m_selected = item;
        if (Bag.GetItemNum(item.item_id) < count)
            Tip.CreateTip(TooFewText).Show();
        else if (GetExceedExp(m_hero, GetAddExpValue(item, count)) is > 0 and var wasted)
            Alert.CreateAlert(Text(WasteText, FormatComma(wasted))).SetLeftButton().SetRightButton(() => SendAddExpMsg(item, count)).Show();
        else
            SendAddExpMsg(item, count);
    }

    private void SendAddExpMsg(ItemDefine item, int count)
    {
        var request = new MsgCL2GSItemUseRequest { Id = (uint)item.item_id, Count = (uint)count };
        request.Params.Add((ulong)m_hero.config.hero_id);
        if (Request(request, released: () => m_heroUpData = null))
            m_heroUpData = new HeroUpData(item.item_id, count);
    }

    /// <summary>Experience can come from a fight too, and then no item has given it.</summary>
    private void OnAddExpSuccess()
    {
        AudioManager.Instance.PlaySound(AudioEvent.GetVipNumber);
        if (m_heroUpData is { } use)
            m_bar.ShowGain(GetAddExpValue(Data.Find<ItemDefine>(use.ItemId), use.Count));
    }
}
