namespace Client;

/// <summary>A row of the alliance's shop: the title of a section, up to four items, or the words that a section is empty.</summary>
public sealed record GuildStoreListViewData(int Title, AllianceShopItemDefine[] Items)
{
    public const int MaxCol = 4;

    private static readonly int[] s_groupTypeName = [124001, 733103, 730081, 124003];

    public bool IsTitle => Title > 0;

    /// <param name="isShown">Which goods are listed at all.</param>
    public static List<GuildStoreListViewData> Read(Func<AllianceShopItemDefine, bool> isShown)
    {
        var rows = new List<GuildStoreListViewData>();
        foreach (var section in Data.All<AllianceShopItemDefine>().GroupBy(row => row.group))
        {
            if (s_groupTypeName.ElementAtOrDefault(section.Key - 1) is not (> 0 and var title))
            {
                Log.Error($"GuildStore not contain GroupTypeName:{section.Key}");
                break;
            }

            rows.Add(new GuildStoreListViewData(title, []));
            rows.AddRange(section.Where(isShown).Chunk(MaxCol).DefaultIfEmpty([]).Select(items => new GuildStoreListViewData(0, items)));
        }

        return rows;
    }
}
