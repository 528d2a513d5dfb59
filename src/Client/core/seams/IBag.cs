namespace Client;

/// <summary>The proxy of the player's items.</summary>
public interface IBag
{
    static IBag? Current => AppFacade.GetInstance().RetrieveProxy("BagProxy") as IBag;

    long GetItemNum(int itemId);

    long GetBagReddotTotal();
}
