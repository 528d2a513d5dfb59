namespace Client;

/// <summary>Every singleton of the game layer made so far, in the order of their making.</summary>
public static class TSingletonSet
{
    private static readonly List<TSingleton> s_singletonList = [];

    static TSingletonSet() => GameLoop.Resetting += DestroyAll;

    public static void AddSingleton(TSingleton t) => s_singletonList.Add(t);

    public static void DestroyAll()
    {
        // Counted anew in each turn: destroying one singleton can bring another to life.
        for (var i = 0; i < s_singletonList.Count; i++)
        {
            try
            {
                s_singletonList[i].Destroy();
            }
            catch (Exception error)
            {
                CoreUtils.LogCaught(error);
            }
        }

        s_singletonList.Clear();
    }
}
