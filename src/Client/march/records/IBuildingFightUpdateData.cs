// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

/// <summary>Carries the changes of a building's record to the signs of its fight.</summary>
public interface IBuildingFightUpdateData : IBaseUpdateData
{
    void UpdateHpMax(long id, long hpMax);

    void UpdateHead(long id);
}
