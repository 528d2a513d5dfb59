namespace Client;

/// <summary>Owns the march lines.</summary>
public interface ITroopLinesHandler : IBaseHandler
{
    ITroopLine GetITroopLine();
}
