using Google.Protobuf;
using Protomsg;
using Server;
using Tables;

namespace Benchmarks;

/// <summary>What a sensible player does with his items: he opens what can be opened, and saves speed-ups for work that is worth them.</summary>
internal sealed class Satchel(SwiftWorld world)
{
    /// <summary>The choices of the chest with one of the four resources.</summary>
    private const int StewardsChest = 102020001, ForemansChest = 202020001;

    /// <summary>General speed-ups go into research, as long as there is any to spend them on.</summary>
    public bool IsScholars { get; init; }

    /// <summary>Opens packs of what a price lacks, if the bag has enough of each; null if it has not.</summary>
    public static IMessage? PackFor(Turn turn, Player player, Cost cost)
    {
        var items = turn.RowsOf<ItemStack>(player).Select(stack => (Stack: stack, Row: turn.Tables.Get<ItemDefine>(stack.ItemId))).ToList();
        var missing = new (CurrencyType Type, long Count)[]
        {
            (CurrencyType.KCurrencyTypeFood, cost.Food - player.Food), (CurrencyType.KCurrencyTypeWood, cost.Wood - player.Wood),
            (CurrencyType.KCurrencyTypeStone, cost.Stone - player.Stone), (CurrencyType.KCurrencyTypeGold, cost.Gold - player.Gold),
        }.Where(each => each.Count > 0).ToList();
        var chest = items.Find(item => item.Stack.ItemId == StewardsChest);
        var choices = chest.Stack == null ? [] : RewardRules.Shown(turn.Tables, chest.Row.data1[0]) ?? [];
        IMessage? first = null;
        foreach (var (type, count) in missing)
        {
            var packs = items.Where(item => item.Row.type == (int)ItemType.KItemTypeResource && item.Row.subType == (int)type)
                .OrderByDescending(item => item.Row.data1[0]).ToList();
            var choice = choices.FindIndex(row => turn.Tables.Find<ItemDefine>(row.itemid)?.subType == (int)type);
            var inChests = choice < 0 ? 0
                : chest.Stack!.Count * choices[choice].num * turn.Tables.Get<ItemDefine>(choices[choice].itemid).data1[0];
            if (packs.Sum(pack => pack.Stack.Count * pack.Row.data1[0]) + inChests < count)
                return null;

            first ??= packs is [var (stack, row), ..]
                ? new MsgCL2GSItemUseRequest { Id = (uint)row.item_id, Count = (uint)Math.Min(stack.Count, 1 + (count / row.data1[0])) }
                : new MsgCL2GSItemUseRequest { Id = StewardsChest, Count = 1, Params = { (ulong)choice, ItemEffects.AtOnce } };
        }

        return first;
    }

    /// <summary>Ends a research, training or healing with the speed-ups that are made for it.</summary>
    public void Hurry(WorkKind kind, long subject)
    {
        var running = world.Read((turn, player) =>
            TimedWork.Of(turn, player, kind).Find(work => !work.IsDone && (kind == WorkKind.Healing || work.Subject == subject)));
        if (running is { } work)
            Spend(work, IsScholars && kind == WorkKind.Research ? long.MaxValue : 0);
    }

    /// <summary>
    /// The first work of a visit that can be ended is ended, so that a builder is free. What is left goes to whatever it can end, and to the
    /// longest.
    /// </summary>
    /// <param name="hasBegun">Whether a builder has begun something in this visit.</param>
    /// <param name="toNextVisit">In seconds. So many general speed-ups are kept as will free a builder then.</param>
    /// <returns>Whether a builder is free again.</returns>
    public bool HurryBuilders(bool hasBegun, long toNextVisit)
    {
        var works = world.Read((turn, player) => TimedWork.Of(turn, player, WorkKind.Building)).OrderBy(work => work.EndTime).ToList();
        var (now, general, own, hall) = world.Read((turn, player) => (turn.Now, Held(turn, player, EnumSpeedUpType.common),
            Held(turn, player, EnumSpeedUpType.buiding), Building.TownHallLevel(turn.Db, player.Id)));
        if (works.Count == 0)
            return false;

        const int GrownHall = 12;
        const long ForResearch = 5 * TimeSpan.SecondsPerDay;
        var reserve = hall < GrownHall ? 0 : Math.Max(0, works[0].EndTime - now - toNextVisit);
        var spare = Math.Max(0, general - (IsScholars ? Math.Max(reserve, ForResearch) : reserve));
        if (!hasBegun && works[0].EndTime - now <= general + own)
            Spend(works[0], general);
        else if (works.FindLast(work => work.EndTime - now <= own + spare) is { } brief)
            Spend(brief, spare);
        else
            Spend(works[^1], spare);
        return world.Read((turn, player) => TimedWork.Of(turn, player, WorkKind.Building).Count) < works.Count;
    }

    /// <summary>Gems are for the second builder, and what is left of them buys time, first where it is cheap.</summary>
    public void BuyHours()
    {
        const int EightHours = 201010005, Savings = 1100;
        const uint OneHourOffer = 3007, EightHoursOffer = 3012;
        foreach (var offer in new[] { EightHoursOffer, OneHourOffer })
        {
            while (Spare() > 0 && world.Do(new MsgCL2GSShopBuyItemRequest { Type = (uint)ShopType.KShopTypeVip, Id = offer, Count = 1 }))
            {
            }
        }

        if (Spare() / world.Read((turn, _) => turn.Tables.Get<ItemDefine>(EightHours).price_gem) is > 0 and var count)
            world.Do(new MsgCL2GSItemBuyRequest { Id = EightHours, Count = (uint)count });

        long Spare() => world.Read((_, player) => player.Gems - Savings);
    }

    /// <summary>Opens chests, and gives the heroes what they learn from.</summary>
    public void Unpack()
    {
        foreach (var (id, count, row) in world.Read((turn, player) => turn.RowsOf<ItemStack>(player)
            .Select(stack => (stack.ItemId, stack.Count, turn.Tables.Get<ItemDefine>(stack.ItemId))).ToList()))
        {
            if (row.type == (int)ItemType.KItemTypeGift && !ItemRules.IsChoiceChest(row))
                Use(id, count);
            else if (id == ForemansChest)
                Use(id, count, 0);
            else if (row.type == (int)ItemType.KItemTypeResource
                && row.subType is (int)CurrencyType.KCurrencyTypeEmoney or (int)CurrencyType.KCurrencyTypeVip)
                Use(id, count);
        }
    }

    public bool Use(int id, long count, params ulong[] arguments) =>
        world.Do(new MsgCL2GSItemUseRequest { Id = (uint)id, Count = (uint)count, Params = { arguments } });

    /// <summary>The seconds in the bag's speed-ups of a kind.</summary>
    public static long Held(Turn turn, Player player, EnumSpeedUpType kind) =>
        SpeedUps(turn, player).Where(each => each.Row.subType == (int)kind)
        .Sum(each => each.Count * each.Row.data1[0]);

    private static IEnumerable<(ItemDefine Row, long Count)> SpeedUps(Turn turn, Player player) =>
        turn.RowsOf<ItemStack>(player).Select(stack => (Row: turn.Tables.Get<ItemDefine>(stack.ItemId), stack.Count))
            .Where(each => each.Row.type == (int)ItemType.KItemTypeSpeedUp);

    /// <summary>The long ones first, and none that would be wasted.</summary>
    private void Spend(Work work, long mostGeneral)
    {
        var queue = work.Kind switch
        {
            WorkKind.Building => EnumSpeedUpType.buiding,
            WorkKind.Training => EnumSpeedUpType.train,
            WorkKind.Research => EnumSpeedUpType.research,
            _ => EnumSpeedUpType.heal,
        };
        var (held, left) = world.Read((turn, player) => (SpeedUps(turn, player).Where(each => each.Row.subType == (int)queue
            || (mostGeneral > 0 && each.Row.subType == (int)EnumSpeedUpType.common)).ToList(), work.EndTime - turn.Now));
        const int Spare = 300;
        foreach (var (row, count) in held.OrderBy(each => each.Row.subType == (int)EnumSpeedUpType.common)
            .ThenByDescending(each => each.Row.data1[0]))
        {
            var seconds = row.data1[0];
            var most = row.subType == (int)EnumSpeedUpType.common ? Math.Min(left, mostGeneral) : left;
            var wanted = Math.Min(count, (most + Math.Min(seconds - 1, Spare)) / seconds);
            if (wanted <= 0 || !Use(row.item_id, wanted, (ulong)queue, (ulong)work.Subject))
                continue;

            left -= wanted * seconds;
            mostGeneral -= row.subType == (int)EnumSpeedUpType.common ? wanted * seconds : 0;
            if (left <= 0)
                return;
        }
    }
}
