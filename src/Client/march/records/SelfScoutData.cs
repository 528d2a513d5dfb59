// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>One of the player's scouts, by its index, which stands in for a hero.</summary>
public sealed class SelfScoutData : SelfTroopData
{
    public SelfScoutData(int index) : base(index) => heroId = index;

    public override RssType troopType => RssType.Scouts;

    public override float armyRadius => 1;
}
