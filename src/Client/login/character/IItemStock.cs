namespace Client;

/// <summary>What the change of a civilisation asks of the bag's proxy.</summary>
public interface IItemStock
{
    static IItemStock? Current => AppFacade.GetInstance().RetrieveProxy("BagProxy") as IItemStock;

    long GetItemNum(int itemId);
}
