using Protomsg;

namespace Client;

/// <summary>The items that the player has laid out for a hero's next star.</summary>
public sealed class StarOffering(HeroProxy.Hero hero)
{
    /// <summary>From so much on, in per cent, the items count double each time.</summary>
    private const int SureLuck = 100;

    /// <summary>Null where a slot is empty.</summary>
    public HeroStarExpDefine?[] Slots { get; } = new HeroStarExpDefine?[HeroRules.StarSlots];

    public int Experience => Slots.Sum(item => item?.exp ?? 0);

    public int Luck => Slots.Sum(item => item?.lucky ?? 0);

    public bool IsEmpty => Array.TrueForAll(Slots, item => item == null);

    /// <summary>-1 if all are filled.</summary>
    public int FreeSlot => Array.IndexOf(Slots, null);

    /// <summary>What would certainly be lost beyond the last star.</summary>
    public long Waste => Math.Max(0, hero.starExp + (Luck >= SureLuck ? 2 * Experience : Experience)
        - Enumerable.Range(hero.star, hero.config.star - hero.star).Sum(PriceAt));

    /// <summary>The items for the hero's quality; a precious one only while the bag holds it.</summary>
    public List<HeroStarExpDefine> Offers() =>
    [
        .. Data.All<HeroStarExpDefine>().Where(item =>
            item.rareGroup == hero.config.hero_quality && (item.sure == 0 || Proxy<BagProxy>().GetItemNum(item.itemID) > 0)),
    ];

    public long SpareOf(HeroStarExpDefine item) => Proxy<BagProxy>().GetItemNum(item.itemID) - Slots.Count(placed => placed == item);

    public int PriceAt(int star) => HeroRules.StarPrice(Data, hero.config, star);

    /// <summary>All star experience that the hero has been given.</summary>
    public long Earned() => Enumerable.Range(0, hero.star).Sum(PriceAt) + hero.starExp;

    /// <summary>How far this much experience, on top of what the hero has, would fill a star; the first is 0.</summary>
    public float FillOf(int star, long experience)
    {
        if (star < hero.star)
            return 1;

        var left = hero.starExp + experience - Enumerable.Range(hero.star, star - hero.star).Sum(PriceAt);
        return PriceAt(star) > 0 ? Math.Clamp((float)left / PriceAt(star), 0, 1) : 0;
    }

    public MsgCL2GSUpgradeStarRequest ToRequest() => new()
    {
        HeroId = (uint)hero.config.hero_id,
        Items =
        {
            Slots.OfType<HeroStarExpDefine>().CountBy(item => item.itemID)
                .Select(same => new StarItemInfo { ItemId = (uint)same.Key, Count = (uint)same.Value }),
        },
    };
}
