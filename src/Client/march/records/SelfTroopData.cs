// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>One of the player's marches, by its index.</summary>
public class SelfTroopData(long index) : ArmyData(index)
{
    public override RssType troopType => RssType.Troop;

    public override bool isPlayerHave => true;

    public override long dataIndex => id;

    public override long armyRid => Proxy<PlayerProxy>().Rid;
}
