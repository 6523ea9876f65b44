// The game's static state is one for the process: ./test runs processes side by side instead.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
