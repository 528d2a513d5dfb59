namespace Client;

/// <summary>Holds heights that a template gives to its window's code.</summary>
public class RecordHeight : Component
{
    public List<int> HeightList = [];
}
