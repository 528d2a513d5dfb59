/*
 * Keeps the equipment tab in two ordered dictionaries by item id. File takes each item message,
 * looks up its table row and lets TabOf choose the dictionary; the other members only read what
 * was filed, apart from Clear. MixableDrawings rounds down for each material on its own: 7 pieces
 * at 3 a drawing give 2.
 */
using System.Collections;

namespace Client;

/// <summary>The equipment tab: pieces and materials.</summary>
internal sealed class BagEquipment
{
    public OrderedDictionary<long, MaterialItem> Materials { get; } = [];

    public OrderedDictionary<long, EquipItemInfo> Pieces { get; } = [];

    /// <summary>How many drawings the pieces of drawings would make.</summary>
    public long MixableDrawings => Materials.Values.Sum(item =>
        item is { MaterialType: EquipItemType.DrawingMaterial, MaterialDefine: { mix: not 0, mixCostNum: not 0 and var pieces } }
            ? item.ItemNum / pieces
            : 0);

    public void Clear()
    {
        Materials.Clear();
        Pieces.Clear();
    }

    /// <summary>The pieces or the materials by id; null for a tab and group that are not filed apart.</summary>
    public IDictionary? TabOf(int type, int subType) => ((BagItemType)type, (EquipItemType)subType) switch
    {
        (BagItemType.Equipment, EquipItemType.Equip) => Pieces,
        (BagItemType.Equipment, EquipItemType.Material or EquipItemType.Drawing or EquipItemType.DrawingMaterial) => Materials,
        _ => null,
    };

    /// <summary>
    /// Pieces without a table row match no group.
    /// </summary>
    public IEnumerable<EquipItemInfo> PiecesOf(int subType) =>
        Pieces.Values.Where(piece => Data.Find<ItemDefine>(piece.ItemID)?.subType == subType);

    public EquipItemInfo? Piece(long index)
    {
        if (!Pieces.TryGetValue(index, out var piece))
            Log.Warning($"找不到装备Index：{index}");
        return piece;
    }

    public void File(Protomsg.ItemInfo item)
    {
        // The key has to be a long: through the untyped IDictionary a boxed int would find
        // nothing, and adding under it would throw.
        long id = item.ItemId;
        if (Data.Find<ItemDefine>((int)id) is not { } row)
        {
            Log.Warning($"========找不到对应道具数据:{id}");
            return;
        }

        if (TabOf(row.tab, row.typeGroup) is not { } filed)
            return;

        var group = (EquipItemType)row.typeGroup;
        // The count is the new total, not a difference: 3 held and a message of 5 leave 5. A known
        // entry is updated in place and keeps its position.
        if (item.Count == 0)
        {
            filed.Remove(id);
            NewItemMarks.Forget(id);
        }
        else if (filed[id] is ItemInfo known)
            known.ItemNum = item.Count;
        else
            filed[id] = group == EquipItemType.Equip ? new EquipItemInfo(item) : new MaterialItem(group, item);
    }
}
