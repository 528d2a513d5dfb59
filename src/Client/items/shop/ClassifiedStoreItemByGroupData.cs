/*
 * Sorts a shop's offers onto shelves. AddItemData puts an offer on the shelf with its key, in a
 * list that the caller owns, and SortClassList then orders the shelves by key and their offers by
 * ID.
 */
namespace Client;

/// <summary>One shelf of a shop.</summary>
public sealed class ClassifiedStoreItemByGroupData
{
    public int groupType;
    public List<StoreItemBaseData> items = [];

    /// <param name="isNormalShop">The shelves are the tabs of the bag, not the groups of the offers.</param>
    public static void AddItemData(List<ClassifiedStoreItemByGroupData> groups, StoreItemBaseData goods, bool isNormalShop = false)
    {
        var key = isNormalShop ? goods.ItemTab : goods.GroupType;
        // A shelf is made only when its first offer comes, so none that is added here stays empty.
        if (groups.Find(group => group.IsGroupType(key)) is not { } shelf)
            groups.Add(shelf = new ClassifiedStoreItemByGroupData { groupType = key });
        shelf.AddItemData(goods);
    }

    public static void SortClassList(List<ClassifiedStoreItemByGroupData> groups)
    {
        groups.Sort((a, b) => a.groupType.CompareTo(b.groupType));
        groups.ForEach(group => group.SortItemDatas());
    }

    public bool IsGroupType(int type) => type == groupType;

    public bool HasValue() => items.Count > 0;

    /// <summary>
    /// The shelf's own list, not a copy: changes to it change the shelf.
    /// </summary>
    public List<StoreItemBaseData> GetItems() => items;

    public void AddItemData(StoreItemBaseData goods) => items.Add(goods);

    public void SortItemDatas() => items.Sort((a, b) => a.ID.CompareTo(b.ID));
}
