// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>One of the player's caravans, by its index, which stands in for a hero.</summary>
public sealed class SelfTransportData : SelfTroopData
{
    public SelfTransportData(int index) : base(index) => heroId = index;

    public override RssType troopType => RssType.Transport;

    public override float armyRadius => 1;
}
