using System.Collections;
using System.Text.Json;

namespace Client;

// The equipment tab: pieces, materials, and what the forge could make of them.
public sealed partial class BagProxy
{
    private readonly OrderedDictionary<long, MaterialItem> m_materialItemInfos = [];
    private readonly OrderedDictionary<long, EquipItemInfo> m_equipItemInfos = [];
    private List<int> m_forgeEquipIgnoreRedDotLst = [];

    private static string ForgeKey => $"{Proxy<PlayerProxy>().Rid}forgeEquipIgnoreRedDot";

    /// <summary>The pieces or the materials by id; null for a tab and group that are not filed apart.</summary>
    public IDictionary? GetItemInfoLstByType(int type, int subType) => ((BagItemType)type, (EquipItemType)subType) switch
    {
        (BagItemType.Equipment, EquipItemType.Equip) => m_equipItemInfos,
        (BagItemType.Equipment, EquipItemType.Material or EquipItemType.Drawing or EquipItemType.DrawingMaterial) => m_materialItemInfos,
        _ => null,
    };

    public Dictionary<long, MaterialItem> GetMaterialItems() => new(m_materialItemInfos);

    public List<EquipItemInfo> GetEquipItems() => [.. m_equipItemInfos.Values];

    public List<EquipItemInfo> GetEquipItemsBySubType(int subType) =>
        GetEquipItems().FindAll(piece => Data.Find<ItemDefine>(piece.ItemID)?.subType == subType);

    /// <summary>Those that no hero wears.</summary>
    public List<EquipItemInfo> GetUsableEquipItemsBySubType(int subType) =>
        GetEquipItemsBySubType(subType).FindAll(piece => piece.HeroID < 1);

    /// <summary>The bag sorts no pieces by group, so the list is empty.</summary>
    public List<EquipItemInfo> GetEquipItemsBySortType(int groupID, int type) => [];

    public int GetNewEquipCountBySubtype(int subType) => GetEquipItemsBySubType(subType).Count(piece => isNewItem(piece.ItemID));

    /// <summary>For how many of a hero's slots there is a new piece.</summary>
    public int GetRegionRedPointCount() => Data.Config.heroEquipType.Count(subType => GetNewEquipCountBySubtype(subType) > 0);

    public EquipItemInfo? GetEquipItemInfo(long index)
    {
        if (!m_equipItemInfos.TryGetValue(index, out var piece))
            CoreUtils.logService.Warn("找不到装备Index：{0}", index);
        return piece;
    }

    public bool HasEquipCanBeForged() => Data.All<EquipDefine>().Any(row =>
        ShowForgeEquipRedDot(row.itemID) && row.makeMaterial.Zip(row.makeMaterialNum).All(need => GetItemNum(need.First) >= need.Second));

    public bool ShowForgeEquipRedDot(int equipID) => !m_forgeEquipIgnoreRedDotLst.Contains(equipID);

    /// <summary>Loads the dots that this role has dismissed today.</summary>
    public void GetForgeEquipIgnoreRedDotInfo()
    {
        try
        {
            var stored = Preferences.GetString(ForgeKey);
            m_forgeEquipIgnoreRedDotLst = stored == "" ? [] : JsonSerializer.Deserialize<List<int>>(stored) ?? [];
        }
        catch (JsonException)
        {
            ClearForgeEquipRedDot();
        }
    }

    public void AddForgeEquipIgnoreRedDot(int equipID)
    {
        if (!ShowForgeEquipRedDot(equipID))
            return;

        m_forgeEquipIgnoreRedDotLst.Add(equipID);
        Preferences.SetString(ForgeKey, JsonSerializer.Serialize(m_forgeEquipIgnoreRedDotLst));
        Notify(CmdConstant.EquipForgeRedDotChange);
    }

    public void ClearForgeEquipRedDot()
    {
        m_forgeEquipIgnoreRedDotLst.Clear();
        Preferences.SetString(ForgeKey, "");
    }

    /// <summary>
    /// Adds what so many of a material would use up, mixing what is missing from lower ones; null if they do not suffice.
    /// </summary>
    public void MakeMaterial(ref Dictionary<int, long>? materials, int itemID, long itemNum)
    {
        var passed = new HashSet<int>();
        while (materials != null)
        {
            var held = GetItemNum(itemID);
            if (held >= itemNum)
            {
                materials[itemID] = itemNum;
                return;
            }

            if (held > 0)
                materials[itemID] = held;

            // A table whose chain runs in a circle must not hang the game.
            if (passed.Add(itemID) && LowerMaterial(itemID) is { } lower)
            {
                (itemID, itemNum) = (lower.itemID, (itemNum - held) * lower.mixCostNum);
                continue;
            }

            materials.Clear();
            materials = null;
        }
    }

    public bool MaterialCanBeMake(int itemID, long itemNum)
    {
        Dictionary<int, long>? materials = [];
        MakeMaterial(ref materials, itemID, itemNum);
        return materials != null;
    }

    /// <summary>How many drawings the pieces of drawings would make.</summary>
    public long GetCanMixDrawingMaterialNum() => m_materialItemInfos.Values.Sum(item =>
        item is { MaterialType: EquipItemType.DrawingMaterial, MaterialDefine: { mix: not 0, mixCostNum: not 0 and var pieces } }
            ? item.ItemNum / pieces
            : 0);

    private static EquipMaterialDefine? LowerMaterial(int itemId) => Data.Find<EquipMaterialDefine>(itemId) is { split: not 0 and var lower }
        ? Data.Find<EquipMaterialDefine>(lower)
        : Data.All<EquipMaterialDefine>().FirstOrDefault(row => row.mix == itemId);

    private void FileEquipment(Protomsg.ItemInfo item)
    {
        long id = item.ItemId;
        if (Data.Find<ItemDefine>((int)id) is not { } row)
        {
            CoreUtils.logService.Warn("========找不到对应道具数据:{0}", id);
            return;
        }

        if (GetItemInfoLstByType(row.tab, row.typeGroup) is not { } filed)
            return;

        var group = (EquipItemType)row.typeGroup;
        if (item.Count == 0)
        {
            filed.Remove(id);
            ClearLocalItem(id);
        }
        else if (filed[id] is ItemInfo known)
            known.ItemNum = item.Count;
        else
            filed[id] = group == EquipItemType.Equip ? new EquipItemInfo(item) : new MaterialItem(group, item);
    }
}
