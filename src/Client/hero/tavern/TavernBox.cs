/*
 * Derives the state of one chest from the bag, the config and the times of the free openings, and
 * writes it to the chest's card and key counter. Apart from Key, which is looked up once, the
 * values are read anew at each use, so Refresh has to run again after a change. ShowPrices also
 * serves TavernResults, which passes its own pair of buttons.
 */
namespace Client;

/// <summary>One of the tavern's two chests: its keys, its free openings and the buttons that follow from them.</summary>
internal sealed class TavernBox(EnumBoxRewardType type, UI_Item_TavernBox_SubView card, UI_Model_Resources_SubView counter)
{
    /// <summary>From so many keys on, all can be used at once.</summary>
    private const int MultiOpenNum = 10;

    private const int SilverFreeText = 760017, GoldFreeText = 760018, FreeInText = 760019;

    public EnumBoxRewardType Type => type;

    public UI_Item_TavernBox_SubView Card => card;

    public ItemDefine Key { get; } = Data.Get<ItemDefine>(Data.Get<RecruitDefine>((int)type).recruit_cost[0]);

    public long Keys => Proxy<BagProxy>().GetItemNum(Key.item_id);

    /// <summary>The server opens only so many chests at once.</summary>
    public long KeysForAll => Math.Min(Keys, Data.Config.boxOpenLimit);

    public bool HasKey => Keys >= (IsSilver ? Data.Config.silverBoxOpenItemNum : Data.Config.goldBoxOpenItemNum);

    /// <summary>Without a key, and without the question whether to buy one, a single opening spends gems at once.</summary>
    public bool TakesGems => !HasKey && !PersonalSettings.IsOn(EnumClientSettingType.PrayKeyGemUseConfirm);

    public bool CanOpenAll => Keys >= MultiOpenNum;

    public bool IsSilver => type == EnumBoxRewardType.Silver;

    public void Refresh()
    {
        // While the guide stages the tavern, the gold chest shows neither its description nor the
        // button that opens all.
        var isGuided = !IsSilver && GuideLimits.StagesTavern;
        var (isFree, description) = IsSilver ? SilverState() : GoldState();
        counter.m_lbl_val_LanguageText.text = ClientUtils.FormatComma(Keys);
        card.m_lbl_desc_LanguageText.text = isGuided ? "" : description;
        card.m_UI_Free.SetVisible(isFree);
        card.m_UI_Open.SetVisible(!isFree);
        card.m_UI_OpenAll.SetVisible(!isFree && !isGuided && CanOpenAll);
        ShowPrices(card.m_UI_Open, card.m_UI_OpenAll);
    }

    public void ShowPrices(TwoLineButtonSubView single, TwoLineButtonSubView all)
    {
        // Chest numbers count from 1 and the icons from 0, hence the subtraction.
        single.SetIcon(TakesGems ? Proxy<CurrencyProxy>().GeticonIdByType(EnumCurrencyType.denar) : RS.TavernSummonBoxKey[(int)type - 1]);
        if (TakesGems)
            single.ShowGems(Key.price_gem);
        else
            single.ShowPrice(1, HasKey);
        all.SetIcon(RS.TavernSummonBoxKey[(int)type - 1]);
        // This is the capped number: with 120 keys and a limit of 100 it would show 100.
        all.SetNum(ClientUtils.FormatComma(KeysForAll));
    }

    private static (bool IsFree, string Description) SilverState()
    {
        var heroes = Proxy<HeroProxy>();
        var (left, next) = (heroes.GetSilverBoxFreeCount(), heroes.GetNextSilverBoxFreeTime());
        // Openings may be left while the next one still has to wait, so the countdown comes first.
        // With none left the time is ignored, and the text shows 0 of the total for the tavern's
        // level, or of 0 if that level has no row.
        if (left > 0 && next >= ServerNow)
            return (false, FreeIn(next));

        var tavern = Data.Find<CityPoliceofficeLvDefine>(Proxy<CityBuildingProxy>().GetMaxLevelofType(EnumCityBuildingType.Tavern));
        return (left > 0, Text(SilverFreeText, left, tavern?.free_times ?? 0));
    }

    /// <summary>
    /// A time equal to ServerNow still counts as waiting, as it does for silver.
    /// </summary>
    private static (bool IsFree, string Description) GoldState() =>
        Proxy<HeroProxy>().GetNextGoldBoxFreeTime() is var next && next < ServerNow
            ? (true, Text(GoldFreeText, 1, 1)) : (false, FreeIn(next));

    private static string FreeIn(long time) => Text(FreeInText, ClientUtils.FormatCountDown((int)(time - ServerNow)));
}
