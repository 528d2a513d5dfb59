namespace Client;

/// <summary>Plays a pooled object's sound while it is out of its pool.</summary>
public sealed class EnvSoundHandler : ObjectPoolItemLogic
{
    public string m_name = "";

    protected override void OnAddObjectItemAction()
    {
        AddAction(ObjectPoolItemActionType.DeSpwan, () => Post("_stop"));
        AddAction(ObjectPoolItemActionType.Complete, () => Post(""));
    }

    private void Post(string suffix)
    {
        if (m_name.Length > 0)
            CoreUtils.audioService?.WwPlayEvent(m_name + suffix, Object);
    }
}
