using BenchmarkDotNet.Attributes;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>What happens many times a frame: announcing an event to a hundred listeners, and looking for a way.</summary>
public class FoundationBench
{
    sealed class Node : IHeapItem<Node>
    {
        public int Priority;

        public override int CompareTo(Node other) => Priority.CompareTo(other.Priority);
    }

    sealed class Ear : Component
    {
        public int Heard;

        public void Hear(GameEvent? gameEvent) => Heard++;
    }

    readonly Node[] _nodes = new Node[10_000];
    readonly Heap<Node> _heap = new(4096);

    [GlobalSetup]
    public void Setup()
    {
        var dice = new Dice(1);
        for (var i = 0; i < _nodes.Length; i++) _nodes[i] = new() { Priority = dice.Range(0, 100_000) };
        for (var i = 0; i < 100; i++)
            GameEventDispatcher.AddListener(GameEventType.DayStarted, new SceneObject("ear").Add<Ear>().Hear);
    }

    /// <summary>Must leave no garbage.</summary>
    [Benchmark]
    public void DispatchToHundred() => GameEventDispatcher.Dispatch(GameEventType.DayStarted);

    [Benchmark]
    public void DispatchTextToHundred() => StringEvent.Dispatch(GameEventType.DayStarted, "fishing");

    /// <summary>In and out again, in order.</summary>
    [Benchmark]
    public void HeapOfTenThousand()
    {
        foreach (var node in _nodes) _heap.Add(node);
        while (_heap.Count > 0) _heap.RemoveFirst();
    }

    /// <summary>A big town wakes: everyone hears of the start once and leaves.</summary>
    [Benchmark]
    public void FiveThousandWaitForTheStart()
    {
        for (var i = 0; i < 5000; i++) new Waiter().Wait();
        GameEventDispatcher.Dispatch(GameEventType.GameStart);
    }

    sealed class Waiter
    {
        public void Wait() => GameEventDispatcher.AddListener(GameEventType.GameStart, Start);

        void Start(GameEvent? gameEvent) => GameEventDispatcher.RemoveListener(GameEventType.GameStart, Start);
    }
}
