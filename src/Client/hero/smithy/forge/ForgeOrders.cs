/*
 * Filters and sorts what the forge's tabs list, and keeps no state. Each later sort key only
 * settles ties left by the earlier ones, and the id comes last so that equal entries keep a fixed
 * order.
 */
namespace Client;

/// <summary>
/// ForgingPage casts the sort menu's index to this enum, so the values must stay in the menu's
/// order.
/// </summary>
public enum ForgeEquipSortType
{
    Forgeable,
    HighQuality,
    LowQuality,
    DrawingOrder,
}

/// <summary>
/// DecomposingPage casts the same index to this one, so index 0 means LowQuality here but Forgeable
/// above.
/// </summary>
public enum ResolveEquipSortType
{
    LowQuality,
    HighQuality,
    Worn,
    Exclusive,
}

/// <summary>What the tabs of the forge list, and in which order.</summary>
public static class ForgeOrders
{
    /// <summary>
    /// On the Compose tab the set is the first key, which keeps a set's pieces together; elsewhere
    /// that key is 0 for all. Negating Order puts high values first, so 3 and 5 come out as 5, 3.
    /// </summary>
    public static List<ForgeEquipItemInfo> Recipes(IEnumerable<ForgeEquipItemInfo> all, EquipType tab, ForgeEquipSortType sort) =>
    [
        .. all.Where(entry => tab switch
            {
                EquipType.Compose => entry.Compose != 0,
                EquipType.Forgeable => entry.IsQuickForgeable,
                _ => entry.GroupID == (int)tab,
            })
            .OrderBy(entry => tab != EquipType.Compose ? 0 : sort == ForgeEquipSortType.LowQuality ? -entry.Compose : entry.Compose)
            .ThenBy(entry => sort switch
            {
                ForgeEquipSortType.Forgeable => entry.IsForgeable ? 0 : entry.IsQuickForgeable ? 1 : 2,
                ForgeEquipSortType.DrawingOrder => entry.DrawingNum > 0 ? 0 : 1,
                _ => 0,
            })
            .ThenBy(entry => sort == ForgeEquipSortType.LowQuality ? entry.Order : -entry.Order)
            .ThenBy(entry => entry.EquipID),
    ];

    public static List<EquipItemInfo> Pieces(IEnumerable<EquipItemInfo> all, EquipType tab, ResolveEquipSortType sort) =>
    [
        .. all.Where(piece => tab == EquipType.Decomposable || piece.Group == (int)tab)
            .OrderBy(piece => sort switch
            {
                ResolveEquipSortType.Worn => piece.HeroID != 0 ? 0 : 1,
                ResolveEquipSortType.Exclusive => -piece.Exclusive,
                _ => 0,
            })
            .ThenBy(piece => sort == ResolveEquipSortType.HighQuality ? -piece.Order : piece.Order)
            .ThenBy(piece => piece.ItemID),
    ];
}
