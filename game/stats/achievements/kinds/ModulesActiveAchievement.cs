using System.Collections;

namespace WrackleGame;

/// <summary>Have so many buildings with a certain module. They are counted a few in each frame.</summary>
public sealed class ModulesActiveAchievement : AchievementBase
{
    [Authored] ModuleProperties _module = null!;
    [Authored] int _count;
    /// <summary>Buildings a frame; below 1 all at once.</summary>
    [Authored] int _evaluateStepSize = 10;

    Routine? _evaluation;
    bool _reevaluate;

    bool IsEvaluating => _evaluation is { IsDone: false };

    public override void Uninitialize()
    {
        base.Uninitialize();
        _evaluation?.Stop();
    }

    protected override void Initialize()
    {
        Listeners.Add<BuildableEvent>(GameEventType.ModuleActivated, OnModuleActivated);
        Listeners.Add(GameEventType.BuildableSalvaged, OnBuildableSalvaged);
        StartEvaluation();
    }

    void OnModuleActivated(BuildableEvent news)
    {
        if (news.ModuleProperties != _module) return;
        if (IsEvaluating) _reevaluate = true;
        else StartEvaluation();
    }

    // The list has shifted under the count.
    void OnBuildableSalvaged()
    {
        if (IsEvaluating) StartEvaluation();
    }

    void StartEvaluation()
    {
        _evaluation?.Stop();
        _evaluation = CoroutineMotor.StartRoutine(Evaluate());
    }

    IEnumerator Evaluate()
    {
        do
        {
            _reevaluate = false;
            var count = 0;
            for (var i = 0; i < Buildings.Count; i++)
            {
                if (Buildings[i].HasActiveModule(_module)) count++;
                if (_evaluateStepSize > 0 && i > 0 && i % _evaluateStepSize == 0) yield return null;
            }
            UnlockIf(count >= _count);
        }
        while (_reevaluate && !ItIsAchieved);
    }
}
