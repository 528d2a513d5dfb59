namespace Client;

/// <summary>One of the two looks of a tab.</summary>
public class GameToggleItem : Component
{
    public GameButton? Button;
}
