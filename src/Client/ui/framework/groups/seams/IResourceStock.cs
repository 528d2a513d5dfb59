namespace Client;

/// <summary>What the cost groups ask of the player's proxy.</summary>
public interface IResourceStock
{
    /// <summary>Null before the login.</summary>
    static IResourceStock? Current => AppFacade.GetInstance().RetrieveProxy("PlayerProxy") as IResourceStock;

    /// <param name="type">A value of <see cref="EnumCurrencyType"/>.</param>
    long GetResNumByType(int type);
}
