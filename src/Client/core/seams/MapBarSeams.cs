namespace Client;

/// <summary>What the function bar asks of the chat's proxy.</summary>
public interface IPositionSharing
{
    void SharePosition(LandObjDataBase landObjData, bool isBookmark);
}
