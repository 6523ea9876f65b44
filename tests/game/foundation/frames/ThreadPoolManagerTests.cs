/*
 * Checks tasks that do their work on a pool and are then completed on the game's thread. QueueTask
 * takes a task, a frame hands it out through ThreadPoolWaitCallback, and once Completed is true
 * the manager calls VessaCompletedCallback. Errand writes both calls to a shared list, while Heavy
 * records the threads they ran on. Routines can wait for a task as well.
 */
using System.Collections;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class ThreadPoolManagerTests : HeadlessTest
{
    readonly List<string> _heard = [];

    sealed class Errand(List<string> heard, string name) : ThreadPoolManager.ITask
    {
        public bool Completed { get; set; }

        public void ThreadPoolWaitCallback(object? state)
        {
            heard.Add("work " + name);
            Completed = true;
        }

        public void VessaCompletedCallback() => heard.Add("done " + name);
    }

    string Take()
    {
        var heard = string.Join(", ", _heard);
        _heard.Clear();
        return heard;
    }

    [Fact]
    public void Tasks_are_handed_out_in_order_and_completed_after_the_frame()
    {
        var first = new Errand(_heard, "a");
        Assert.True(ThreadPoolManager.QueueTask(first));
        // A task that is already queued is refused, so "work a" shows up once below.
        Assert.False(ThreadPoolManager.QueueTask(first));
        ThreadPoolManager.QueueTask(new Errand(_heard, "b"));
        ThreadPoolManager.QueueTask(new Errand(_heard, "finished") { Completed = true });
        Assert.Equal("", Take());
        Game.Step();
        // Work goes in the order of queueing, completions in the reverse. The task that was
        // finished beforehand gets no work call, only its completion.
        Assert.Equal("work a, work b, done finished, done b, done a", Take());
        Game.Step();
        Assert.Equal("", Take());
    }

    [Fact]
    public void A_scene_load_loses_no_task()
    {
        ThreadPoolManager.QueueTask(new Errand(_heard, "save"));
        Scenes.Load("Next", new Template("Next"));
        Game.Step();
        Assert.Equal("work save, done save", Take());
    }

    sealed class Heavy : ThreadPoolManager.ITask
    {
        /// <summary>
        /// Written after Worker and volatile, so a thread that reads true here also sees the
        /// worker's number.
        /// </summary>
        volatile bool _completed;
        public int Worker, CompletedOn;

        public bool Completed => _completed;

        public void ThreadPoolWaitCallback(object? state)
        {
            Worker = Environment.CurrentManagedThreadId;
            _completed = true;
        }

        public void VessaCompletedCallback() => CompletedOn = Environment.CurrentManagedThreadId;
    }

    [Fact]
    public void The_work_leaves_the_games_thread_and_its_completion_comes_back()
    {
        // With the work run inline, both numbers would be the same and the last assertion would
        // fail.
        Workers.RunInline.Value = false;
        var task = new Heavy();
        ThreadPoolManager.QueueTask(task);
        // Managed thread numbers are never 0, so 0 means not yet completed. The frames are played
        // on this thread while it waits, for ten seconds at most.
        Assert.True(SpinWait.SpinUntil(() => { Game.Step(); return task.CompletedOn != 0; }, millisecondsTimeout: 10_000));
        Assert.Equal(Environment.CurrentManagedThreadId, task.CompletedOn);
        Assert.NotEqual(task.CompletedOn, task.Worker);
    }

    [Fact]
    public void A_routine_waits_for_its_task_or_does_the_work_itself()
    {
        IEnumerator Draw(string name)
        {
            var task = new Errand(_heard, name);
            ThreadPoolManager.QueueTask(task);
            yield return Wait.Seconds(100);
            yield return new WaitForThreadpoolManagerTask(task);
            _heard.Add("drawn");
        }
        CoroutineRunner.RunCoroutine(Draw("map"));
        // RunCoroutine goes through the routine in one call, without frames: the 100 seconds
        // aren't waited for, and waiting for the task does its work on the spot. The completion
        // still comes with the next frame.
        Assert.Equal("work map, drawn", Take());
        Game.Step();
        Assert.Equal("done map", Take());

        Clock.TimeScale = 1000;
        Routines.Start(Draw("chart"));
        // 0.2 seconds at a scale of 1000 make 200, more than the 100 the routine waits for.
        Game.Step(0.2f);
        Assert.Equal("work chart, done chart", Take());
        Game.Step();
        Assert.Equal("drawn", Take());
    }
}
