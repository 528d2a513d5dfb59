namespace Client;

public enum EAttackMode
{
    None,

    /// <summary>It strikes, and the harm is done at once.</summary>
    Close,

    /// <summary>It sends a bullet.</summary>
    Remote,
}
