namespace Client;

/// <summary>What the bag's button asks of the bag's proxy.</summary>
public interface IBagBadge
{
    static IBagBadge? Current => AppFacade.GetInstance().RetrieveProxy("BagProxy") as IBagBadge;

    long GetBagReddotTotal();
}
