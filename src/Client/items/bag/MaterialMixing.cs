namespace Client;

/// <summary>What higher materials can be mixed of lower ones.</summary>
internal static class MaterialMixing
{
    /// <summary>
    /// Adds what so many of a material would use up, mixing what is missing from lower ones; null if they do not suffice.
    /// </summary>
    public static void Plan(ref Dictionary<int, long>? materials, int itemID, long itemNum)
    {
        var passed = new HashSet<int>();
        while (materials != null)
        {
            var held = Proxy<BagProxy>().GetItemNum(itemID);
            if (held >= itemNum)
            {
                materials[itemID] = itemNum;
                return;
            }

            if (held > 0)
                materials[itemID] = held;

            // A table whose chain runs in a circle must not hang the game.
            if (passed.Add(itemID) && Lower(itemID) is { } lower)
            {
                (itemID, itemNum) = (lower.itemID, (itemNum - held) * lower.mixCostNum);
                continue;
            }

            materials.Clear();
            materials = null;
        }
    }

    public static bool IsPossible(int itemID, long itemNum)
    {
        Dictionary<int, long>? materials = [];
        Plan(ref materials, itemID, itemNum);
        return materials != null;
    }

    private static EquipMaterialDefine? Lower(int itemId) => Data.Find<EquipMaterialDefine>(itemId) is { split: not 0 and var lower }
        ? Data.Find<EquipMaterialDefine>(lower)
        : Data.All<EquipMaterialDefine>().FirstOrDefault(row => row.mix == itemId);
}
