namespace WrackleGame;

/// <summary>What plays for a trigger. Its instances are made while the game loads and used again and again.</summary>
public sealed class ParticleEffect
{
    sealed class Instances
    {
        public readonly Queue<ParticleController> Idle = [];
        public readonly List<ParticleController> Active = [];
    }

    // The settings outlive a scene, the instances don't.
    static readonly PerScene<Dictionary<ParticleEffect, Instances>> InScene = new(() => []);

    [Authored] EffectTrigger _trigger;
    [Authored] ParticleController _controller = null!;

    /// <summary>So many are made beforehand.</summary>
    [Authored] int _minimumCount;

    Instances Own => InScene.Value.GetOrCreate(this);

    public void Initialize() => LoadingScreen.AddEnumeratorTask(_ => Own.Idle.Enqueue(InstantiateController()), _minimumCount);

    /// <summary>False when the trigger is another effect's.</summary>
    public bool Activate(EffectTrigger trigger, Transform? parent, Vector3 localPosition)
    {
        if (trigger != _trigger) return false;
        var own = Own;
        TakeBackFinished(own);
        if (!own.Idle.TryDequeue(out var controller)) controller = InstantiateController();
        controller.Transform.SetParent(parent.OrNull(), keepWorld: false);
        controller.Transform.LocalPosition = localPosition;
        controller.Play();
        own.Active.Add(controller);
        return true;
    }

    static void TakeBackFinished(Instances own)
    {
        for (var i = own.Active.Count - 1; i >= 0; i--)
        {
            var controller = own.Active[i];
            if (controller.Exists() && controller.IsPlaying) continue;
            own.Active.RemoveAt(i);
            if (!controller.Exists()) continue;
            // An idle one must not be destroyed with the thing that it last played under.
            controller.Transform.SetParent(null, keepWorld: false);
            own.Idle.Enqueue(controller);
        }
    }

    ParticleController InstantiateController()
    {
        var controller = _controller.Instantiate();
        controller.DisablePooling();
        return controller;
    }
}
