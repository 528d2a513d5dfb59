namespace Client;

/// <summary>One kind of soldier in a preset.</summary>
public sealed class SaveSoldiersData
{
    public int id;
    public long num;
}
