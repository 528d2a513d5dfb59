namespace Tables;

/// <summary>Pages of the game-sprite guide window.</summary>
public class GameSpriteDefine
{
    public int ID;
    public int title; // text id of the category
    public int subTitle; // text id of the question
    public int text; // text id of the answer
}
