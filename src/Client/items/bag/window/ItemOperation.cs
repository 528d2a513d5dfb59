/*
 * Turns an item's type and sub-type into the action that the bag's button takes. Run picks one
 * operation, starts it, and then opens a window for items configured for that, whether or not an
 * operation matched. Operations either send through the delegates and proxies they are given or
 * hand over to another window. Those that leave the bag call closeBag, and those that replace or
 * risk something ask for confirmation first.
 */
using Protomsg;
using static Protomsg.ItemFunctionSubType;
using static Protomsg.ItemType;

namespace Client;

/// <summary>What the bag's button does with an item.</summary>
/// <param name="item">The selected item.</param>
/// <param name="count">As entered.</param>
/// <param name="use">Sends the plain request with an item and a count.</param>
/// <param name="tradeMap">Sends the request that trades a map in, once there is no fog left.</param>
/// <param name="closeBag">For what goes on elsewhere.</param>
internal sealed class ItemOperation(ItemDefine item, long count, Action<int, long> use, Action<int> tradeMap, Action closeBag)
{
    private const int PlainChest = 1, ChoiceChest = 2, ExchangeChest = 3, SupplyVoucher = 501;
    private const int OpensWindow = 3;
    private const int RandomMoveText = 770101, ReplaceBatchText = 192038, ConfirmText = 192009, CancelText = 192010;
    private const float ZoomMilliseconds = 500;

    private static PlayerProxy Player => Proxy<PlayerProxy>();

    /// <summary>
    /// 0 when the list is empty, which Run and MoveCity take as no value.
    /// </summary>
    private int FirstValue => item.data1.FirstOrDefault();

    public void Run()
    {
        // The first matching arm wins, so VIP points must stand before the arm that takes every
        // other resource.
        Action? operation = ((ItemType)item.type, item.subType) switch
        {
            (KItemTypeResource, (int)CurrencyType.KCurrencyTypeVip) => UseVipPoints,
            (KItemTypeResource, _) or (KItemTypeGift, PlainChest) or (KItemTypeFunction, (int)KItemSubTypeAp) => Use,
            (KItemTypeGift, ChoiceChest) => () => OpenChest(BagGiftOpenParam.Choose),
            (KItemTypeGift, ExchangeChest) => () => OpenChest(BagGiftOpenParam.Exchange),
            (KItemTypeBuff, _) => StartStatus,
            (KItemTypeFunction, (int)KItemSubTypeEmploymentContracts) => HireBuilder,
            (KItemTypeFunction, (int)KItemSubTypeChangeCastle) => MoveCity,
            (KItemTypeFunction, (int)KItemSubTypeClearFog) => ClearFog,
            (KItemTypeFunction, (int)KItemSubTypeSummonMonster) => Summon,
            (KItemTypeFunction, (int)KItemSubTypeTrainCapacity) => EnlargeBatch,
            (KItemTypeOther, SupplyVoucher) => () => UI.s_Charge.Show((int)EnumRechargeListPageType.ChargeCitySupply),
            _ => null,
        };
        operation?.Invoke();
        // Runs after the operation as well, so an item without one can still open a window. The
        // first entry of data2 goes along, or null when there is none.
        if (item.is_use == OpensWindow && FirstValue != 0)
            FunctionJumpManager.OpenUi(FirstValue, item.data2 is [var data, ..] ? data : null, closeBag);
    }

    private static void Ask(int textId, Action confirmed) =>
        Alert.CreateAlert(textId).SetLeftButton(confirmed, Text(ConfirmText)).SetRightButton(null, Text(CancelText)).Show();

    /// <summary>
    /// The count is fixed when the object is built, so a confirmation answered later still sends
    /// that one.
    /// </summary>
    private void Use() => use(item.item_id, count);

    private void UseVipPoints()
    {
        var meter = PointMeter.Of(UseItemType.kVipPoint);
        if (!meter.RefusedAtHighestLevel())
            meter.UnlessWasted(item, count, Use);
    }

    private void OpenChest(int showType) =>
        UI.s_bagGiftOpen.Show(new BagGiftOpenParam { ItemId = item.item_id, Num = count, ShowType = showType });

    /// <summary>
    /// Passes on 1 whatever count was entered.
    /// </summary>
    private void StartStatus()
    {
        if (item.data1 is [var status, ..])
            Proxy<CityBuffProxy>().SendUseItem(status, item.item_id, () => use(item.item_id, 1));
        else
            Log.Error($"{item.item_id} 没有包含 data1");
    }

    /// <summary>Whoever has the second builder for good trades all contracts in.</summary>
    private void HireBuilder() =>
        use(item.item_id, Player.IsUnlockSecondBuildingQueue() ? Proxy<BagProxy>().GetItemNum(item.item_id) : count);

    /// <summary>
    /// A first value other than 0 is sent as the kind of move. With 0 the move is random: it has to
    /// pass the check, which shows its own tip, and then be confirmed.
    /// </summary>
    private void MoveCity()
    {
        if (FirstValue != 0)
            Proxy<CityBuffProxy>().SendMoveCity(moveType: FirstValue, opened: closeBag);
        else if (Proxy<CityBuffProxy>().CheckMoveCity(showTip: true))
            Ask(RandomMoveText, MoveAnywhere);
    }

    private void MoveAnywhere()
    {
        Send(new MsgCL2GSMoveCastleRequest { Type = MoveCastleType.KMoveCastleTypeRandom, UseItem = true });
        closeBag();
        // Without a world camera the move is still sent and only the zoom is left out.
        if (WorldMainCamera.Instance is { } camera)
            camera.SetCameraDxf(camera.getCameraDxf("map_tactical"), ZoomMilliseconds);
    }

    private void ClearFog()
    {
        // With no fog left the map is traded in and the bag stays open.
        if (FogOfWar.IsAllFogOpen())
        {
            tradeMap(item.item_id);
            return;
        }

        closeBag();
        UI.s_openFogShow.Show(item.item_id);
    }

    private void Summon()
    {
        Proxy<BagProxy>().UseSummonItem(item.item_id);
        closeBag();
    }

    /// <summary>
    /// Asks only if a different bonus is running: with 50 active, an item of 100 asks, while
    /// another of 50 is used at once.
    /// </summary>
    private void EnlargeBatch()
    {
        if (Player.ExternTrainPlies > 0 && Player.ExternTrainCounts != FirstValue)
            Ask(ReplaceBatchText, Use);
        else
            Use();
    }
}
