namespace Benchmarks;

/// <summary>One measurement, chosen by name on the command line. It prints its figures and asserts nothing.</summary>
internal interface IBenchmark
{
    string Name { get; }

    void Run(string[] options);
}
