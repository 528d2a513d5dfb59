namespace Client;

/// <summary>A piece of equipment in the bag.</summary>
public sealed class EquipItemInfo : ItemInfo
{
    public EquipItemInfo(Protomsg.ItemInfo item) : base(item)
    {
        var row = Data.Find<EquipDefine>(ItemID);
        if (row == null)
            Log.Error($"背包道具====装备道具:{ItemID} 未在装备表中配置,请检查！！！");
        (Order, Group) = (row?.order ?? 1, row?.group ?? 1);
    }

    /// <summary>The talent chosen at the forge, a row of <see cref="HeroTalentTypeDefine"/>; 0 without one.</summary>
    public int Exclusive { get; set; }

    /// <summary>The rank of its quality.</summary>
    public int Order { get; set; }

    /// <summary>Its kind, as the forge's tabs number them.</summary>
    public int Group { get; set; }
}
