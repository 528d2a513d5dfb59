namespace Server;

/// <summary>Something that a player has done, for tasks, events, offers and boards to count.</summary>
/// <param name="Kind">What was done.</param>
/// <param name="Amount">How much or how often.</param>
/// <param name="Subject">Of or to what; each kind says which id this is.</param>
/// <param name="Detail">A second parameter, such as a level.</param>
internal readonly record struct Deed(DeedKind Kind, long Amount = 1, long Subject = 0, long Detail = 0);

/// <summary>A feature adds the kinds that it raises.</summary>
internal enum DeedKind
{
    Entered,

    /// <summary>Once for each day of the calendar. The detail is the last such day before, counted from 1970; 0 for none.</summary>
    CameToday,

    Renamed,

    /// <summary>The head or its frame.</summary>
    ChangedPortrait,

    /// <summary>The subject is the currency.</summary>
    Spent,

    /// <summary>The subject is the item.</summary>
    UsedItem,

    /// <summary>The amount is packs, the subject the <see cref="ShopType"/>, the detail the item.</summary>
    BoughtInShop,

    /// <summary>In the platform's store. The subject is the <see cref="RechargeType"/>, the detail the row of the price.</summary>
    Purchased,

    /// <summary>A building has reached a level, the first included. The subject is its type, the detail the level.</summary>
    Built,

    /// <summary>From the city's own producers. The subject is the currency.</summary>
    Harvested,

    /// <summary>The amount is cells.</summary>
    LaidRoads,

    /// <summary>The subject is the hero.</summary>
    GainedHero,

    /// <summary>The amount is chests of the tavern, the subject their <see cref="RecruitType"/>.</summary>
    Recruited,

    /// <summary>The amount is seconds, the subject the <see cref="WorkKind"/>.</summary>
    SpedUp,

    /// <summary>Soldiers have joined the city, new or promoted. The subject is their kind.</summary>
    Trained,

    /// <summary>The subject is the kind of soldiers.</summary>
    Healed,

    /// <summary>The subject is the type of technology, the detail its new level.</summary>
    Researched,

    /// <summary>A march has got to where it was sent.</summary>
    SentMarch,

    /// <summary>Brought home from a mine. The subject is the currency.</summary>
    Gathered,

    /// <summary>The subject is its <see cref="EntityType"/>, the detail its level.</summary>
    BeatMonster,

    /// <summary>Against a player. The subject is the <see cref="BattleType"/>, the detail the <see cref="BattleVictoryType"/>.</summary>
    Fought,

    /// <summary>Soldiers of a player, killed or seriously wounded. The subject is their rank.</summary>
    Killed,

    /// <summary>The player's own dead.</summary>
    LostSoldiers,

    /// <summary>The subject is the hero, the detail the new level.</summary>
    RaisedHero,

    /// <summary>The subject is the hero, the detail the new number of stars.</summary>
    RaisedStar,

    /// <summary>The subject is the hero, the detail the skill's new level.</summary>
    RaisedSkill,

    /// <summary>The amount is talent points, the subject the hero.</summary>
    LearntTalent,

    /// <summary>The amount is tiles.</summary>
    ClearedFog,

    /// <summary>A village or a cave; the subject is its <see cref="EntityType"/>.</summary>
    Visited,

    /// <summary>The subject is the <see cref="EntityType"/> of what was spied on.</summary>
    Scouted,

    /// <summary>The subject is the <see cref="MoveCastleType"/>.</summary>
    MovedCity,

    JoinedAlliance,

    /// <summary>The amount is requests of allies.</summary>
    Helped,

    Donated,
    OpenedGift,

    /// <summary>The subject is the item.</summary>
    BoughtFromAlliance,

    /// <summary>The subject of these three is the <see cref="EntityType"/> of the target; a holy place's level is the detail.</summary>
    OpenedRally,

    Reinforced,
    Conquered,

    /// <summary>The amount is points of building, the subject the type of building.</summary>
    BuiltForAlliance,

    /// <summary>The amount is resources that an ally has got.</summary>
    Supplied,

    /// <summary>The amount is the new power, the detail how much of it is gained and not regained.</summary>
    ReachedPower,
}
