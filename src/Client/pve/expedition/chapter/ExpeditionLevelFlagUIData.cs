namespace Client;

/// <summary>The node of a level on its page of the chapter's map.</summary>
public sealed class ExpeditionLevelFlagUIData
{
    public int ExpeditionId;
    public Vector2 PosInItem;
}
