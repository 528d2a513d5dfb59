/*
 * Runs the benchmark named by the first argument and hands it the remaining ones. Benchmarks are
 * found by reflection, so a new one needs only to implement IBenchmark and have a parameterless
 * constructor.
 */
using System.Diagnostics;
using Benchmarks;

const string SecondMapping = "DOTNET_EnableWriteXorExecute";

var all = typeof(IBenchmark).Assembly.GetTypes()
    .Where(type => type.IsClass && type.IsAssignableTo(typeof(IBenchmark)))
    .Select(type => (IBenchmark)Activator.CreateInstance(type)!)
    .OrderBy(benchmark => benchmark.Name)
    .ToList();

if (all.Find(benchmark => benchmark.Name == args.FirstOrDefault()) is not { } chosen)
{
    Console.Error.WriteLine($"usage: Benchmarks {string.Join('|', all.Select(benchmark => benchmark.Name))}");
    return 2;
}

// As ./play sets them. Runtime and C library read them only as they start.
if (Environment.GetEnvironmentVariable(SecondMapping) == null)
{
    // The child gets the variable set, so it passes the check above and runs the benchmark instead
    // of starting another process.
    string[] again = [typeof(IBenchmark).Assembly.Location, .. args];
    using var process = Process.Start(new ProcessStartInfo("dotnet", again)
    {
        Environment = { [SecondMapping] = "0", ["GLIBC_TUNABLES"] = "glibc.malloc.hugetlb=1" },
    })!;
    process.WaitForExit();
    return process.ExitCode;
}

chosen.Run(args[1..]);
return 0;
