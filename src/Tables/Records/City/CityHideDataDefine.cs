/*
 * Pairs an ID with a hide-city duration as plain data.
 */
namespace Tables;

/// <summary>Hide-city durations.</summary>
public class CityHideDataDefine
{
    public int ID;
    public int hideCityTime;
}
