namespace Client;

/// <summary>Asks the expedition's map to hide the preview lines of these troops.</summary>
public sealed class ClearSelectTroopParam
{
    public List<long> TroopObjectIds = [];
}
