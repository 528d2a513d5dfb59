/*
 * Fills a row of up to five cost slots and reports whether the stock covers them. UpdateResCost
 * hands the four player costs to a ResCostModel created on first use, while UpdateGuildResCost
 * reads the technology's costs and paints the slots itself. Whichever runs first decides what the
 * taps do from then on. A player tap passes the model's amount for that currency to the window for
 * adding resources; an alliance tap opens the depot.
 */
using Protomsg;

namespace Client;

/// <summary>A row of costs against the player's stock or the alliance's store. A tap opens the window where more can be had.</summary>
public partial class UI_Model_ResCost_SubView
{
    public ResCostModel? ResCostModel;

    private static readonly EnumCurrencyType[] s_playerTypes =
        [EnumCurrencyType.food, EnumCurrencyType.wood, EnumCurrencyType.stone, EnumCurrencyType.gold];

    /// <summary>
    /// The order pairs each currency with the slot at the same index.
    /// </summary>
    private static readonly EnumCurrencyType[] s_guildTypes =
    [
        EnumCurrencyType.allianceFood, EnumCurrencyType.allianceWood, EnumCurrencyType.allianceStone, EnumCurrencyType.allianceGold,
        EnumCurrencyType.leaguePoints,
    ];

    /// <summary>Whether the taps are bound. The first update binds them for its kind of costs.</summary>
    private bool m_isInit;

    private UI_Model_ArmyTrainRes_SubView[] Slots => field ??=
    [
        m_UI_Model_ArmyTrainRes_1, m_UI_Model_ArmyTrainRes_2, m_UI_Model_ArmyTrainRes_3, m_UI_Model_ArmyTrainRes_4,
        m_UI_Model_ArmyTrainRes_5,
    ];

    /// <returns>Whether the player can pay.</returns>
    public bool UpdateResCost(long food, long wood, long stone, long gold)
    {
        BindTaps(ClickFood, ClickWood, ClickStone, ClickGold);
        ResCostModel ??= CreateModel();
        return ResCostModel.UpdateResCost(food, wood, stone, gold);
    }

    /// <returns>Whether the alliance's store covers this level of the technology.</returns>
    public bool UpdateGuildResCost(AllianceStudyDefine studyDefine, IReadOnlyDictionary<GuildCurrencyType, GuildResourceInfo> storeResDic)
    {
        BindTaps(ClickStorage, ClickStorage, ClickStorage, ClickStorage, ClickStorage);
        var costs = ReadCosts(studyDefine.needRSS);
        var canPay = true;
        foreach (var (slot, type) in Slots.Zip(s_guildTypes))
        {
            // A currency the technology does not ask for reads as 0, so its slot is hidden and has
            // no say in the result.
            var cost = costs.GetValueOrDefault((int)type);
            slot.gameObject.SetActive(cost > 0);
            if (cost <= 0)
                continue;

            // A currency absent from the store counts as 0. The cast below cannot wrap, since the
            // cost is above 0 here.
            var stock = storeResDic.GetValueOrDefault((GuildCurrencyType)type)?.Value ?? 0;
            canPay &= SetText(slot.m_lbl_resCost_num_LanguageText, cost, stock >= (ulong)cost);
        }

        return canPay;
    }

    /// <returns><paramref name="isEnough"/>.</returns>
    public bool SetText(LanguageText text, long num, bool isEnough)
    {
        text.text = HotfixUtil.CurrencyFormatByLanguage(num);
        text.ShowPrice(isEnough, Color.Parse(RS.ResourcesConsumeDefaultColor));
        return isEnough;
    }

    /// <summary>
    /// Entries with the same id add up: 100 and 50 of one currency become 150.
    /// </summary>
    private static Dictionary<int, long> ReadCosts(List<string> entries) =>
        Amount.ParseAll(entries).AggregateBy(cost => cost.Id, 0L, (sum, cost) => sum + cost.Count).ToDictionary();

    private static void ClickStorage() => UI.s_AllianceDepot.Show();

    private void ClickFood() => AskFor(EnumCurrencyType.food);

    private void ClickWood() => AskFor(EnumCurrencyType.wood);

    private void ClickStone() => AskFor(EnumCurrencyType.stone);

    private void ClickGold() => AskFor(EnumCurrencyType.gold);

    private void AskFor(EnumCurrencyType wanted)
    {
        // One amount for each player type in their fixed order, 0 for all but the tapped one: if
        // the model holds 300 for wood, a tap there gives 0, 300, 0, 0.
        var amounts = Array.ConvertAll(s_playerTypes, type => type == wanted ? ResCostModel!.ResCostData[(int)type] : 0);
        CoreUtils.uiManager.ShowUI(UI.s_AddRes, null, amounts);
    }

    private void BindTaps(params ReadOnlySpan<Action> handlers)
    {
        // Each update comes through here; without this check a tap would run its handler once for
        // every update so far.
        if (m_isInit)
            return;

        m_isInit = true;
        for (var i = 0; i < handlers.Length; i++)
            Slots[i].AddResListener(handlers[i]);
    }

    private ResCostModel CreateModel()
    {
        var labels = Array.ConvertAll(Slots, slot => slot.m_lbl_resCost_num_LanguageText);
        var model = new ResCostModel();
        model.SetTransform(Slots[0].gameObject, Slots[1].gameObject, Slots[2].gameObject, Slots[3].gameObject);
        model.SetText(labels[0], labels[1], labels[2], labels[3]);
        return model;
    }
}
