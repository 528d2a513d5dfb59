namespace Client;

/// <summary>One piece of work whose duration tells how fast the machine is.</summary>
public abstract class PerformanceTestCase
{
    public virtual void Initialize()
    {
    }

    public abstract void Run();

    public virtual void Clear()
    {
    }

    /// <summary>The work done by one run that took so long.</summary>
    public virtual double GetThroughput(float timeInMillis) => 0;
}
