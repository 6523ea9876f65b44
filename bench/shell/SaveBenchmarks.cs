using BenchmarkDotNet.Attributes;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>
/// How long the game stands still for a save (capture), how long the worker then writes, and how long a load reads.
/// 3,000 things are a town of thirty drifters.
/// </summary>
public class SaveBenchmarks
{
    static readonly SaveFormatter Formatter = new(typeof(SaveBenchTownPersistentData));

    SaveBenchTown _town = null!;
    byte[] _file = [];

    [Params(3_000, 266_000)]
    public int Things;

    [GlobalSetup]
    public void Prepare()
    {
        StaticSlots.ResetAll();
        SaveBenchTown.Register();
        _town = new(Things);
        _file = Write(CaptureTown());
        PersistenceLifeCycle.OnPostPersistenceAction();
    }

    SaveBenchTownPersistentData CaptureTown()
    {
        PersistenceLifeCycle.OnPrePersistenceAction(PersistenceState.Saving);
        return new(_town);
    }

    static byte[] Write(SaveBenchTownPersistentData record) => SaveFrame.Pack([], Formatter.Serialize(record));

    [Benchmark]
    public object Capture() => CaptureTown();

    [Benchmark]
    public object CaptureAndWrite() => Write(CaptureTown());

    [Benchmark]
    public void Load()
    {
        var world = SaveFrame.Open(new MemoryStream(_file)).UnpackWorld(_file);
        PersistenceLifeCycle.OnPrePersistenceAction(PersistenceState.Loading);
        ((SaveBenchTownPersistentData)Formatter.Deserialize(world)).Restore();
        PersistenceLifeCycle.OnPostPersistenceAction();
    }
}
