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

// The game runs without it, see scripts/setup.sh, and the runtime reads the variable only as it starts.
if (Environment.GetEnvironmentVariable(SecondMapping) == null)
{
    string[] again = [typeof(IBenchmark).Assembly.Location, .. args];
    using var process = Process.Start(new ProcessStartInfo("dotnet", again) { Environment = { [SecondMapping] = "0" } })!;
    process.WaitForExit();
    return process.ExitCode;
}

chosen.Run(args[1..]);
return 0;
