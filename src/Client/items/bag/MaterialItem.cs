namespace Client;

/// <summary>The groups of the equipment tab.</summary>
public enum EquipItemType
{
    Material = 1,
    Equip = 2,
    Drawing = 3,
    DrawingMaterial = 4,
}

/// <summary>A material, a drawing or a piece of one in the bag.</summary>
public sealed class MaterialItem(EquipItemType type, Protomsg.ItemInfo item) : ItemInfo(item)
{
    public EquipMaterialDefine? MaterialDefine { get; } = Data.Find<EquipMaterialDefine>((int)item.ItemId);

    public EquipItemType MaterialType { get; } = type;
}
