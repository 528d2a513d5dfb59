/*
 * Loads the processor with arithmetic at the bottom edge of a type's range. PerformanceTester
 * calls Initialize, times Run alone and then calls Clear. The derived classes choose type and
 * length so that both arrays hold 16 bytes: two doubles or four floats.
 */
namespace Client;

/// <summary>Arithmetic on the smallest positive number of a floating-point type.</summary>
public abstract class FloatingPointTestCase<T>(int length) : PerformanceTestCase where T : IFloatingPointIeee754<T>
{
    private const int times = 125_000;

    private T[] m_values = [];

    public override void Initialize() => m_values = new T[length];

    public override void Run()
    {
        var randomFloat = T.Epsilon;
        for (var round = 0; round < times; round++)
        {
            foreach (ref var value in m_values.AsSpan())
            {
                value = randomFloat;
                for (var additions = 0; additions < 4; additions++)
                    value += randomFloat;
                value -= randomFloat;
                // Five epsilons less one leave four. Their product with epsilon is too small to
                // represent and becomes 0, which the last two steps keep.
                value *= randomFloat;
                value /= randomFloat;
                value %= randomFloat;
            }
        }
    }

    public override void Clear() => m_values = [];
}

/// <inheritdoc/>
public sealed class DoubleTestCase() : FloatingPointTestCase<double>(2);

/// <inheritdoc/>
public sealed class FloatTestCase() : FloatingPointTestCase<float>(4);
