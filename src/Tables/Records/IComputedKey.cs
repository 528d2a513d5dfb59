namespace Tables;

/// <summary>A row that is found by a key which the game works out from other columns.</summary>
public interface IComputedKey
{
    int Key { get; }
}
