namespace Client;

/// <summary>What the parts of the tower defence share: the field, both castles, and the bullets that nobody sees yet.</summary>
public sealed class TDBattleProxy : GameProxy
{
    /// <summary>Until a castle stands.</summary>
    public const int NoCastle = -1;

    private static readonly Vector2 s_gridMiddle = new(11.5f, 3.5f);

    public Camera? TdCamera { get; set; }

    public TDWorldContent? TdContent { get; private set; }

    /// <summary>The whole field. Its content comes with it.</summary>
    public SceneObject? TdWorld
    {
        get;
        set => (field, TdContent) = (value, value?.Get<TDWorldContent>());
    }

    public int CurStageLevel { get; } = 1;

    public int AllyCastleID { get; set; } = NoCastle;

    public int EnemyCastleID { get; set; } = NoCastle;

    public List<CreateTDObjectByEntityData> LstBulletID_ReadyToCreate { get; } = [];

    public static Vector2 ConvertConfigPosToTDWorld(float x, float y) => new Vector2(x, y) - s_gridMiddle;

    /// <summary>The next battle inherits nothing.</summary>
    public void Clear()
    {
        (TdWorld, TdCamera, AllyCastleID, EnemyCastleID) = (null, null, NoCastle, NoCastle);
        LstBulletID_ReadyToCreate.Clear();
    }
}
