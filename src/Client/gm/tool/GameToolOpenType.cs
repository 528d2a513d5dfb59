namespace Client;

/// <summary>Which of its two menus the developers' tool opens with.</summary>
public enum GameToolOpenType
{
    Normal,
    Group,
}
