namespace WrackleGame;

public sealed partial class WaterManager
{
    /// <summary>One floating thing's question for the water's height, asked again and again.</summary>
    public sealed class WaterHeightCalculation(Transform transform, Vector3[] voxels, Action<WaterHeightCalculation> callback)
    {
        readonly HeightWorker _worker = Instance._worker;
        bool _queued;

        public WaterHeightCalculation(Transform transform, Action<WaterHeightCalculation> callback)
            : this(transform, [], callback) { }

        /// <summary>The worker has it: until it is delivered, its positions and answers are the worker's.</summary>
        public bool IsLocked { get; internal set; }

        public Vector3 Position { get; private set; }

        public float PositionWaterHeight { get; private set; }

        /// <summary>Whether the sample points are answered too.</summary>
        public bool ApplyForces { get; set; } = voxels.Length > 0;

        public int VoxelCount => voxels.Length;

        public Vector3[] VoxelPositions { get; } = new Vector3[voxels.Length];

        public float[] VoxelWaterHeights { get; } = new float[voxels.Length];

        /// <summary>
        /// The last answer holds the sample points: <see cref="ApplyForces"/> may have changed since it was asked.
        /// </summary>
        public bool HasVoxelHeights { get; private set; }

        /// <summary>Asks for the centre alone. Asked again before the worker has it, the last position counts.</summary>
        public void Queue(Vector3 position)
        {
            if (IsLocked) return;
            (Position, HasVoxelHeights) = (position, false);
            if (!_queued) _worker.Add(this);
            _queued = true;
        }

        /// <summary>Asks for where the object and its sample points are now.</summary>
        public void Queue()
        {
            if (IsLocked) return;
            Queue(transform.Position);
            if (!ApplyForces) return;
            HasVoxelHeights = true;
            for (var i = 0; i < voxels.Length; i++) VoxelPositions[i] = transform.ToWorld(voxels[i]);
        }

        internal bool HasFailed { get; set; }

        internal void Answer()
        {
            PositionWaterHeight = Waves.HeightAt(Position.X, Position.Z);
            // What a broken body asks would put every thing that takes the answer out of the world.
            if (!float.IsFinite(PositionWaterHeight)) throw new ArithmeticException($"The sea has no height at {Position}.");
            if (!HasVoxelHeights) return;
            for (var i = 0; i < voxels.Length; i++)
                VoxelWaterHeights[i] = Waves.HeightAt(VoxelPositions[i].X, VoxelPositions[i].Z);
        }

        internal void InvokeCallback()
        {
            (_queued, IsLocked) = (false, false);
            if (!HasFailed) callback(this);
        }
    }

    /// <summary>
    /// Answers requests on a thread of its own, a batch at a time. The batch belongs to one thread or the other, as the state
    /// says, so neither waits for a lock. It doesn't use the pool, where each task would leave garbage thirty times a second.
    /// </summary>
    sealed class HeightWorker
    {
        enum State { Idle, Working, Answered }

        readonly SemaphoreSlim _wake = new(0);
        List<WaterHeightCalculation> _waiting = new(1000), _batch = new(1000);
        Thread? _thread;
        volatile State _state;
        volatile bool _isStopped;
        Exception? _failure;
        bool _hasReportedFailure;

        public void Add(WaterHeightCalculation request) => _waiting.Add(request);

        public void HandOver()
        {
            if (_state != State.Idle || _waiting.Count == 0) return;
            (_waiting, _batch) = (_batch, _waiting);
            foreach (var request in _batch) request.IsLocked = true;
            _state = State.Working;
            if (Workers.RunInline.Value) AnswerBatch();
            else Wake();
        }

        public void Deliver()
        {
            if (_state != State.Answered) return;
            if (_failure is not null && !_hasReportedFailure) Log.Exception(_failure);
            _hasReportedFailure = _failure is not null;
            foreach (var request in _batch)
            {
                try { request.InvokeCallback(); }
                catch (Exception error) { Log.Exception(error); }
            }
            _batch.Clear();
            _state = State.Idle;
        }

        public void Stop()
        {
            _isStopped = true;
            _wake.Release();
        }

        void Wake()
        {
            if (_thread is null)
            {
                _thread = new(Work) { Name = "Water heights", IsBackground = true };
                _thread.Start();
            }
            _wake.Release();
        }

        void Work()
        {
            for (_wake.Wait(); !_isStopped; _wake.Wait()) AnswerBatch();
        }

        void AnswerBatch()
        {
            foreach (var request in _batch)
            {
                request.HasFailed = false;
                try { request.Answer(); }
                catch (Exception error) { (request.HasFailed, _failure) = (true, _failure ?? error); }
            }
            _state = State.Answered;
        }
    }
}
