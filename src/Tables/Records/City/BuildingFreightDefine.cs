/*
 * Gives the trading post its capacity, tax and transport speed by level, which is the key.
 */
namespace Tables;

/// <summary>Trading-post values per level.</summary>
[Numbered]
public class BuildingFreightDefine : IComputedKey
{
    public int ID;
    public int level;
    public int capacity;
    public int tax;
    public int transportSpeedMulti;

    int IComputedKey.Key => level;
}
