namespace Client;

/// <summary>Calls back once when a number of steps have finished, if its object still exists then.</summary>
public sealed class CountDownTrtessiver(SceneObject bindGo, int sumCount, int currentCount, Action? callBack)
{
    public SceneObject BindGo = bindGo;
    public int SumCount = sumCount;
    public int CurrentCount = currentCount;
    public Action? CallBack = callBack;

    public void AddCount()
    {
        if (++CurrentCount < SumCount || BindGo.IsMissing())
            return;

        var callback = CallBack;
        CallBack = null;
        callback?.Invoke();
    }
}
