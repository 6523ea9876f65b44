using BenchmarkDotNet.Attributes;

namespace Wrackle.Bench;

[MemoryDiagnoser]
public class CoreBench
{
    SceneObject _house = null!;

    [GlobalSetup(Target = nameof(Copy_a_house))]
    public void MakeHouse()
    {
        StaticSlots.ResetAll();
        _house = House.Make();
    }

    /// <summary>Wanted: at least 150,000 a second, 6.6 µs each. The copies stay out of play, on a shelf of their own.</summary>
    [Benchmark]
    public SceneObject Copy_a_house() => _house.Instantiate(SceneObject.Inert("shelf").Transform);

    [GlobalSetup(Target = nameof(Ten_houses_come_and_go))]
    public void MakeHouseInPlay() => MakeHouse();

    /// <summary>Copied into play, created, run for a frame, removed.</summary>
    [Benchmark(OperationsPerInvoke = 10)]
    public void Ten_houses_come_and_go()
    {
        for (var i = 0; i < 10; i++) _house.Instantiate().Destroy();
        Frame.Run(0.01f);
    }

    [GlobalSetup(Target = nameof(Frame_over_a_town))]
    public void MakeTown()
    {
        StaticSlots.ResetAll();
        for (var i = 0; i < 20_000; i++)
        {
            var thing = new SceneObject("thing");
            if (i % 4 == 0) thing.Add<House.Sway>();
        }
        Frame.Run(0.01f);
    }

    /// <summary>20,000 objects, 5,000 of them with OnFrame. Wanted: under 0.5 ms and no garbage.</summary>
    [Benchmark]
    public void Frame_over_a_town() => Frame.Run(0.01f);
}
