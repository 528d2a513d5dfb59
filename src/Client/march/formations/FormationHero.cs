namespace Client;

/// <summary>One of the heroes at the head of a formation.</summary>
public sealed class FormationHero
{
    public const string Main = "1";
    public const string Deputy = "2";

    public int heroId;
    public string label = Main;
}
