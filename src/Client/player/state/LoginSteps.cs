namespace Client;

/// <summary>What a login brings, in any order.</summary>
[Flags]
public enum LoginStep
{
    None = 0,

    /// <summary>The game server has let the player in.</summary>
    Entry = 1,
    RoleData = 2,
    Buildings = 4,
    Fog = 8,
    CastlePlace = 16,

    /// <summary>The buildings have been entered into the model.</summary>
    City = 32,

    /// <summary>The player has agreed to what there is to agree to.</summary>
    Consent = 64,

    /// <summary>The city has been built once, and the player has arrived in it.</summary>
    Arrival = 128,
}

/// <summary>How far the player's login has come.</summary>
public sealed class LoginSteps
{
    /// <summary>What the player's city can only be built from.</summary>
    public const LoginStep BeforeCity = LoginStep.Fog | LoginStep.CastlePlace | LoginStep.City | LoginStep.Consent;

    private readonly List<(LoginStep Steps, Action Action)> m_awaited = [];
    private LoginStep m_taken;

    public bool Has(LoginStep steps) => Missing(steps) == LoginStep.None;

    public LoginStep Missing(LoginStep steps) => steps & ~m_taken;

    /// <summary>Runs the action whenever the last of the steps is taken.</summary>
    public void Await(LoginStep steps, Action action) => m_awaited.Add((steps, action));

    public void Take(LoginStep step)
    {
        if (Has(step))
            return;

        m_taken |= step;
        foreach (var (steps, action) in m_awaited)
        {
            if (steps.HasFlag(step) && Has(steps))
                action();
        }
    }

    /// <summary>The steps are to come again.</summary>
    public void Forget(LoginStep steps) => m_taken &= ~steps;
}
