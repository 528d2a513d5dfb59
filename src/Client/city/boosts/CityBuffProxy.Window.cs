namespace Client;

// The lists of the window of boosts, and using an item from it.
public sealed partial class CityBuffProxy
{
    private const int ShieldInWarFeverText = 128008, PercentText = 180357;
    private const int ReplaceSameText = 128010;
    private const int ReplaceOtherText = 128011;
    private const int ConfirmText = 192009;
    private const int CancelText = 192010;

    /// <summary>War fever is described as it is from this level of the town hall on.</summary>
    private const int LowestDescribedLevel = 10;

    /// <summary>The window's line for moving the city, which is no status.</summary>
    private static readonly NormalStatusDefine s_moveCityRow =
        new() { group_nameid = 181202, group_desid = 181215, group_icon = "item5[item_5_1019]", series = CitySeries };

    /// <summary>Each series that is shown, followed by its groups.</summary>
    public List<CityBuffItemData> GetScrollItemList()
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
    public List<NormalStatusDefine> GetScrollItem1List(int group) =>
    [
        .. Data.All<NormalStatusDefine>().Where(row => row.group == group && Data.Find<ItemDefine>(row.item) is { } item
            && (item.price_gem != 0 || Proxy<BagProxy>().GetItemNum(item.item_id) > 0)),
    ];

    public List<BattleBuff> GetScrollItem2List() =>
    [
        .. Data.All<CityCastleLvDefine>().Where(row => row.war_buff > 0).GroupBy(row => row.war_buff).OrderBy(levels => levels.Key)
            .Select(levels =>
                new BattleBuff { minLevel = levels.First().castle_lv, maxLevel = levels.Last().castle_lv, buffId = levels.Key }),
    ];

    public string GetWarFrenzyDesc() =>
        WarFeverAt(Math.Max(Proxy<PlayerProxy>().Level, LowestDescribedLevel)) is { } fever
            ? LanguageUtils.getTextFormat(fever.introduction)
            : "";

    /// <summary>How long war fever lasts at the player's level.</summary>
    public string GetBattleBuffTime() =>
        WarFeverAt(Proxy<PlayerProxy>().Level) is { } fever ? ClientUtils.FormatTimeCityBuff(fever.time) : "";

    /// <summary>By how much it raises the damage there.</summary>
    public string GetBattleBuffDamage()
    {
        const int Damage = (int)Protomsg.PlayerExtendAttribute.KExtendBattleAttrArmyDamageIncrease;
        var thousandths = AttributeRules.Sum(Amount.ParseAll(WarFeverAt(Proxy<PlayerProxy>().Level)?.attr), Damage);
        return Text(PercentText, (thousandths / 10f).ToString("0.##", LanguageUtils.Culture));
    }

    /// <summary>The groups of the series exclude each other, and one of them is active.</summary>
    /// <param name="tip">Their names.</param>
    public bool HasseriesBuff(CityBuffGroupData group, out string tip)
    {
        var rivals = group.NormalStatusDefine.overlay == 1 ? GroupsIn(group.NormalStatusDefine.series) : [];
        tip = string.Join('/', rivals.Select(rival => Text(rival.NormalStatusDefine.group_nameid)));
        return rivals.Exists(rival => rival.IsActive);
    }

    /// <summary>Uses the item of a status, after asking if it would replace one.</summary>
    /// <param name="callback">Runs in place of the request.</param>
    public void SendUseItem(int statusId, int itemId, Action? callback = null)
    {
        if (Data.Find<NormalStatusDefine>(statusId) is not { } row)
        {
            CoreUtils.logService.Error("未查询到CityBuffDefine, 请检查物品表中对应物品data2字段是否为空！！！");
            return;
        }

        if (GroupOf(row) is not { } group)
            return;

        var question = group.IsActive ? Text(ReplaceSameText)
            : HasseriesBuff(group, out var rivals) ? Text(ReplaceOtherText, rivals)
            : null;
        if (question == null)
            Use();
        else
            Alert.CreateAlert(question).SetRightButton(null, Text(CancelText)).SetLeftButton(Use, Text(ConfirmText)).Show();

        void Use() => OkBlueCallBack(row, itemId, callback);
    }

    /// <summary>Uses the item, unless it is a shield or more war fever during war fever.</summary>
    public void OkBlueCallBack(NormalStatusDefine status, int itemId, Action? callback = null)
    {
        if ((IsShieldBuff(status) || IsBattleBuff(status)) && HasType1Buff())
            Tip.CreateTip(ShieldInWarFeverText).Show();
        else if (callback != null)
            callback();
        else
            Proxy<BagProxy>().UseItem(itemId, 1);
    }

    private static NormalStatusDefine? WarFeverAt(long level) =>
        Data.Find<CityCastleLvDefine>((int)level) is { } hall ? Data.Find<NormalStatusDefine>(hall.war_buff) : null;

    private List<CityBuffGroupData> GroupsIn(int series) => Groups.FindAll(group => group.NormalStatusSeriesDefine.ID == series);
}
