namespace Client;

/// <summary>Arithmetic on the smallest positive number of a floating-point type.</summary>
public abstract class FloatingPointTestCase<T>(int length) : PerformanceTestCase where T : IFloatingPointIeee754<T>
{
    private const int times = 125_000;

    private T[] _values = [];

    public override void Initialize() => _values = new T[length];

    public override void Run()
    {
        var randomFloat = T.Epsilon;
        for (var round = 0; round < times; round++)
        {
            foreach (ref var value in _values.AsSpan())
            {
                value = randomFloat;
                for (var additions = 0; additions < 4; additions++)
                    value += randomFloat;
                value -= randomFloat;
                value *= randomFloat;
                value /= randomFloat;
                value %= randomFloat;
            }
        }
    }

    public override void Clear() => _values = [];
}

/// <inheritdoc/>
public sealed class DoubleTestCase() : FloatingPointTestCase<double>(2);

/// <inheritdoc/>
public sealed class FloatTestCase() : FloatingPointTestCase<float>(4);
