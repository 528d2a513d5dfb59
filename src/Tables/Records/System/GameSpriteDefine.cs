namespace Tables;

/// <summary>Pages of the game-sprite guide window.</summary>
public class GameSpriteDefine
{
    public int ID;
    [Text]
    public int title; // text id of the category
    [Text]
    public int subTitle; // text id of the question
    [Text]
    public int text; // text id of the answer
}
