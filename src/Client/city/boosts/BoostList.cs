namespace Client;

/// <summary>The lists of the window of boosts, and using an item from it.</summary>
internal sealed class BoostList(CityBuffProxy boosts)
{
    private const int ShieldInWarFeverText = 128008, PercentText = 180357;
    private const int ShieldWillFallText = 128016;
    private const int ReplaceSameText = 128010;
    private const int ReplaceOtherText = 128011;
    private const int ConfirmText = 192009;
    private const int CancelText = 192010;

    /// <summary>War fever is described as it is from this level of the town hall on.</summary>
    private const int LowestDescribedLevel = 10;

    /// <summary>Each series that is shown, followed by its groups.</summary>
    public List<CityBuffItemData> Lines()
    {
        var lines = new List<CityBuffItemData>();
        foreach (var series in Data.All<NormalStatusSeriesDefine>().Where(series => series.show == 1))
        {
            lines.Add(new CityBuffItemData(CityBuffItemData.TitleLine, Text(series.nameID)));
            lines.AddRange(GroupsIn(series.ID).Select(group => new CityBuffItemData(CityBuffItemData.GroupLine, group)));
        }

        return lines;
    }

    /// <summary>The statuses of a group whose item the player has or can buy.</summary>
    public static List<NormalStatusDefine> StatusesIn(int group) =>
    [
        .. Data.All<NormalStatusDefine>().Where(row => row.group == group && Data.Find<ItemDefine>(row.item) is { } item
            && (item.price_gem != 0 || Proxy<BagProxy>().GetItemNum(item.item_id) > 0)),
    ];

    public static List<BattleBuff> WarFevers() =>
    [
        .. Data.All<CityCastleLvDefine>().Where(row => row.war_buff > 0).GroupBy(row => row.war_buff).OrderBy(levels => levels.Key)
            .Select(levels =>
                new BattleBuff { minLevel = levels.First().castle_lv, maxLevel = levels.Last().castle_lv, buffId = levels.Key }),
    ];

    public static string DescribeWarFever() =>
        WarFeverAt(Math.Max(Proxy<PlayerProxy>().Level, LowestDescribedLevel)) is { } fever
            ? LanguageUtils.getTextFormat(fever.introduction)
            : "";

    /// <summary>How long war fever lasts at the player's level.</summary>
    public static string WarFeverTime() =>
        WarFeverAt(Proxy<PlayerProxy>().Level) is { } fever ? ClientUtils.FormatTimeCityBuff(fever.time) : "";

    /// <summary>By how much it raises the damage there.</summary>
    public static string WarFeverDamage()
    {
        const int Damage = (int)Protomsg.PlayerExtendAttribute.KExtendBattleAttrArmyDamageIncrease;
        var thousandths = AttributeRules.Sum(Amount.ParseAll(WarFeverAt(Proxy<PlayerProxy>().Level)?.attr), Damage);
        return Text(PercentText, ClientUtils.FormatPercent(thousandths / 10m));
    }

    /// <summary>The groups of the series exclude each other, and one of them is active.</summary>
    /// <param name="tip">Their names.</param>
    public bool HasRival(CityBuffGroupData group, out string tip)
    {
        var rivals = group.NormalStatusDefine.overlay == 1 ? GroupsIn(group.NormalStatusDefine.series) : [];
        tip = string.Join('/', rivals.Select(rival => Text(rival.NormalStatusDefine.group_nameid)));
        return rivals.Exists(rival => rival.IsActive);
    }

    /// <summary>Uses the item of a status, after asking if it would replace one.</summary>
    /// <param name="callback">Runs in place of the request.</param>
    public void UseItem(int statusId, int itemId, Action? callback = null)
    {
        if (Data.Find<NormalStatusDefine>(statusId) is not { } row)
        {
            Log.Error("未查询到CityBuffDefine, 请检查物品表中对应物品data2字段是否为空！！！");
            return;
        }

        if (boosts.GroupOf(row) is not { } group)
            return;

        var question = group.IsActive ? Text(ReplaceSameText)
            : HasRival(group, out var rivals) ? Text(ReplaceOtherText, rivals)
            : null;
        if (question == null)
            Use();
        else
            Ask(question, Use);

        void Use() => UseUnlessAtWar(row, itemId, callback);
    }

    /// <summary>Uses the item, unless it is a shield or more war fever during war fever. Asks before a shield that will soon fall.</summary>
    public void UseUnlessAtWar(NormalStatusDefine status, int itemId, Action? callback = null)
    {
        if ((boosts.IsShieldBuff(status) || boosts.IsBattleBuff(status)) && boosts.HasType1Buff())
            Tip.CreateTip(ShieldInWarFeverText).Show();
        else if (boosts.IsShieldBuff(status) && OrderChecks.IsGoingToWar)
            Ask(Text(ShieldWillFallText), Use);
        else
            Use();

        void Use()
        {
            if (callback != null)
                callback();
            else
                Proxy<BagProxy>().UseItem(itemId, 1);
        }
    }

    private static void Ask(string question, Action confirmed) =>
        Alert.CreateAlert(question).SetRightButton(null, Text(CancelText)).SetLeftButton(confirmed, Text(ConfirmText)).Show();

    private static NormalStatusDefine? WarFeverAt(long level) =>
        Data.Find<CityCastleLvDefine>((int)level) is { } hall ? Data.Find<NormalStatusDefine>(hall.war_buff) : null;

    private List<CityBuffGroupData> GroupsIn(int series) => boosts.Groups.FindAll(group => group.NormalStatusSeriesDefine.ID == series);
}
