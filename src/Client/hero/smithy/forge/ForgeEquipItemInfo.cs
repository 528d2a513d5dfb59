namespace Client;

/// <summary>The forge's tabs. The seven kinds of equipment are the values of <see cref="EquipDefine.group"/>.</summary>
public enum EquipType
{
    Weapon = 107,
    Helmet,
    Breastplate,
    Gloves,
    Pants,
    Shoes,
    Accessories,
    Forgeable = 997,
    Decomposable,
    Compose,
}

/// <summary>A recipe of the forge, and how far the bag covers it. Gold does not count.</summary>
public sealed class ForgeEquipItemInfo
{
    public ForgeEquipItemInfo(int itemId) => SetItemInfo(itemId);

    public EquipDefine Recipe { get; private set; } = null!;

    public int EquipID => Recipe.itemID;

    public int GroupID => Recipe.group;

    public int Order => Recipe.order;

    /// <summary>Its set; 0 for none.</summary>
    public int Compose => Recipe.compose;

    public bool IsForgeable { get; private set; }

    /// <summary>Whatever is lacking can be mixed from lower materials.</summary>
    public bool IsQuickForgeable { get; private set; }

    public long DrawingNum { get; private set; }

    public List<(int Id, int Count)> Materials => [.. Recipe.makeMaterial.Zip(Recipe.makeMaterialNum)];

    public void SetItemInfo(int itemId)
    {
        var bag = Proxy<BagProxy>();
        Recipe = Data.Get<EquipDefine>(itemId);
        DrawingNum = bag.GetItemNum(Recipe.makeMaterial.FirstOrDefault());
        IsForgeable = Materials.TrueForAll(need => bag.GetItemNum(need.Id) >= need.Count);
        IsQuickForgeable = Materials.TrueForAll(need => bag.MaterialCanBeMake(need.Id, need.Count));
    }

    /// <summary>Whether the player has too little gold for it, which the shortage window then says.</summary>
    public bool RefusedForGold()
    {
        var currencies = Proxy<CurrencyProxy>();
        var isShort = currencies.Gold < Recipe.costGold;
        if (isShort)
            currencies.LackOfResources(0, 0, 0, Recipe.costGold);
        return isShort;
    }
}
