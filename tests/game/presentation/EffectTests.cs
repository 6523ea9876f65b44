/*
 * Checks what the player sees of effects, building stages, previews and animations by running the
 * game for a set time and then inspecting the scene. Several tests load a small template or
 * animator table from text first, which has to happen before it is made or looked up by name. The
 * numbers in those texts are the ones that the assertions rest on.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class EffectTests : WaterTest
{
    /// <summary>
    /// Counts the controllers in the scene whether or not they are playing, so finished ones that
    /// are kept for later count too.
    /// </summary>
    static int Instances => Scenes.FindAll<ParticleController>().Count;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_thousand_splashes_leave_no_more_objects_than_ten(bool byTrigger)
    {
        var splash = GameSettings.Instance!.FXSettings.Splash!;
        Splash(10);
        // Ten splashes, half a second apart, set the measure: a hundred times as many must get by
        // with the same objects, so finished ones have to be used again. Both ways of starting a
        // splash are held to this.
        var afterTen = Instances;
        Splash(1000);
        Assert.InRange(Instances, 1, afterTen);

        void Splash(int times)
        {
            for (var i = 0; i < times; i++)
            {
                if (byTrigger) Assert.True(EffectsManager.ActivateEffect(EffectTrigger.Splash, null, new(i, 0, 0)));
                else ParticleController.Spawn(splash, new Vector3(i, 0, 0), Quaternion.Identity);
                Game.Run(0.5f, frame: 0.125f);
            }
        }
    }

    [Fact]
    public void A_splash_that_was_destroyed_with_its_parent_is_not_used_again()
    {
        var parent = new SceneObject("Buoy");
        EffectsManager.ActivateEffect(EffectTrigger.Splash, parent.Transform, Vector3.Zero);
        // The splash hangs on the buoy and goes with it. If it were still kept for reuse, the next
        // call would pick up a destroyed object.
        parent.Destroy();
        Game.Step();
        EffectsManager.ActivateEffect(EffectTrigger.Splash, null, new(4, 0, 2));
        Game.Step();
        // Single also proves that nothing else is playing, and the 4 that the splash stands where
        // the second call put it.
        Assert.Equal(4, Scenes.FindAll<ParticleController>().Single(splash => splash.IsPlaying).Transform.Position.X);
        Assert.False(EffectsManager.ActivateEffect(EffectTrigger.None, null, Vector3.Zero));
    }

    [Fact]
    public void A_puff_follows_its_figure_until_it_is_over()
    {
        var figure = new SceneObject("Figure").Transform;
        var dust = ParticleController.Spawn(Assets.Get<Template>("dust_puff").Root.Get<ParticleController>()!,
            figure, Vector3.UnitZ);
        // The puff sits one metre ahead of the figure. Turned by 90 degrees, that offset points
        // along X, so the puff comes to 5 + 1 = 6.
        figure.SetLocalPose(new(5, 0, 0), Angles.FromEuler(0, 90, 0));
        Game.Run(2);
        // By now the puff is over, so moving the figure must leave it behind at (6, 0, 0).
        figure.Position = Vector3.Zero;
        Game.Step();
        Assert.True(dust.Transform.Position.Near(new(6, 0, 0)));
    }

    [Fact]
    public void A_plop_goes_on_while_time_stands_but_not_behind_the_menu()
    {
        var buoy = new SceneObject("Buoy").Transform;
        // Game speed zero and Pause are different stops: the plop has to keep moving under the
        // first and hold still under the second.
        GameSpeedManager.ToggleGameSpeedZero();
        Assets.Get<PlopProperties>("marker_plop").Initiate(buoy);
        Assert.True(Game.RunUntil(() => buoy.Position.Y < -0.5f, 1));
        GameSpeedManager.Pause();
        var held = buoy.Position.Y;
        Game.Run(2);
        Assert.Equal(held, buoy.Position.Y);
        GameSpeedManager.Unpause();
        Game.Run(2);
        // Compared exactly: the plop must end by putting the buoy back at its height, not merely
        // close to it.
        Assert.Equal(0, buoy.Position.Y);
    }

    [Fact]
    public void A_model_passes_its_stages_with_one_sound_each()
    {
        var site = Make("show_store").Get<VisualPrefab>()!;
        var stages = new List<int>();
        for (var percent = 0; percent <= 100; percent++)
        {
            site.SetProgress(percent / 100f);
            stages.Add(site.Get<ModelView>()!.Stage);
        }
        // Distinct keeps the order of first appearance, so this also shows that no stage is
        // skipped or comes too early. The finished stage may appear at just one of the 101 steps,
        // and four changes between five stages make four sounds.
        Assert.Equal([0, 1, 2, 3, 4], stages.Distinct());
        Assert.Single(stages, ModelView.FinishedStage);
        Assert.Equal(4, Playing("build_stage"));
    }

    /// <summary>
    /// Below 0.2 nothing shows. At 0.5 both Walls and Roof are due, and the later one wins with a
    /// single sound, though Frame was passed over. Reaching the first stage is silent, and progress
    /// beyond 1 counts as complete.
    /// </summary>
    [Theory]
    [InlineData(0.1f, "", 0)]
    [InlineData(0.3f, "Frame", 0)]
    [InlineData(0.5f, "Roof", 1)]
    [InlineData(7, "Roof Flag", 1)]
    public void Authored_stages_show_one_at_a_time_and_the_flag_only_at_the_end(float progress, string shown, int sounds)
    {
        Content.LoadText("""
            Template hut:
              VisualPrefab:
                buildStates: { states: [0.2 /Frame, 0.5 /Walls, 0.5 /Roof] }
                showOnCompleteVisuals: [/Flag]
              /Frame: {}
              /Walls: {}
              /Roof: {}
              /Flag: {}
            """);
        var hut = Make("hut").Get<VisualPrefab>()!;
        hut.OverrideBuildStateChangeSFX(Assets.Get<SoundEvent>("bell"));
        hut.SetProgress(progress);
        // Repeated on purpose: the same progress again must not sound a second time.
        hut.SetProgress(progress);
        var active = hut.Transform.Children.ToArray().Where(child => child.SceneObject.ActiveSelf);
        Assert.Equal(shown, string.Join(' ', active));
        Assert.Equal(sounds, Playing("bell"));
        // The bell replaces the usual sound and is not added to it.
        Assert.Equal(0, Playing("build_stage"));
    }

    /// <summary>
    /// A threshold is reached when progress equals it, so 0.2 gives the first stage. 0.1 lies below
    /// both and falls to the last, 0.5, just as 0.6 does.
    /// </summary>
    [Theory]
    [InlineData(0.1f, 0.5f)]
    [InlineData(0.2f, 0.2f)]
    [InlineData(0.6f, 0.5f)]
    public void Asked_for_a_stage_below_the_first_a_visual_names_its_last(float progress, float threshold)
    {
        var stages = new ThresholdedStates();
        // With no stages at all there is nothing to fall back on, and the answer is false.
        Assert.False(stages.TryReturnActiveState(progress, out _));
        stages.States.AddRange([new(0.2f, null), new(0.5f, null)]);
        Assert.True(stages.TryReturnActiveState(progress, out var stage));
        Assert.Equal(threshold, stage.Threshold);
    }

    [Fact]
    public void A_preview_is_tinted_without_touching_the_thing_itself()
    {
        Content.LoadText("Template hut: { VisualPrefab: { showOnCompleteVisuals: [/Flag] }, MeshRenderer: {}, /Flag: {} }");
        var (template, settings) =
            (Assets.Get<Template>("hut").Root, Assets.Get<VisualPrefabPreviewSettings>("building_preview"));
        var preview = settings.InstantiatePreview(template.Get<VisualPrefab>()!);
        var mesh = preview.Get<MeshRenderer>()!;
        settings.SetValid(preview, true);
        // Valid leans to green and invalid to red; only the order of the two channels is checked,
        // not the exact colours.
        Assert.True(mesh.Tint.G > mesh.Tint.R);
        settings.SetValid(preview, false);
        Assert.True(mesh.Tint.G < mesh.Tint.R);
        Assert.Same(Material.Preview, mesh.Material);
        Assert.False(preview.SceneObject.Find("Flag")!.ActiveSelf);
        // A hut made after the tinting must still be white, which shows that the tint did not
        // reach the template.
        Assert.Equal(Color.White, Make("hut").Get<MeshRenderer>()!.Tint);
    }

    [Fact]
    public void A_shake_swings_both_ways_and_ends_level()
    {
        Content.LoadText("Template wreck: { RotationShaker: { maxRotation: 10, rotationDuration: 0.2, rotationAxis: [Z] } }");
        var shaker = Make("wreck").Get<RotationShaker>()!;
        shaker.StartCoroutines(2);
        var leans = new List<float>();
        for (var frame = 0; frame < 150; frame++)
        {
            Game.Step();
            // Taken as a signed difference from level, so that a lean to the other side counts as
            // negative and the minimum can show it.
            leans.Add(Angles.Delta(0, shaker.Transform.Rotation.Euler().Z));
        }
        // At least one degree each way proves a real swing, and ten is the maxRotation set above.
        Assert.InRange(leans.Max(), 1, 10);
        Assert.InRange(leans.Min(), -10, -1);
        Assert.Equal(0, leans[^1], 0.01f);
    }

    [Fact]
    public void Each_entry_into_a_state_leaves_no_endless_particles_behind()
    {
        Content.LoadText("""
            Template bubbles: { RateOverDistance: {} }
            AnimatorTable diver:
              states:
                - { name: Swim, behaviours: [AnimationBehaviour] }
                - { name: Dive, behaviours: [{ kind: AnimationBehaviour, particlePrefab: bubbles, particleLifetime: 0 }] }
            """);
        var figure = new SceneObject("Figure");
        figure.Add<MeshAnimator>().Enabled = false;
        var animator = figure.Add<Animator>();
        animator.Table = Assets.Get<AnimatorTable>("diver");
        // Dive is entered three times over. Its particles have a lifetime of 0 and don't end by
        // themselves, so each new entry has to clear away those of the last.
        for (var i = 0; i < 3; i++) animator.Play("Dive");
        Assert.Single(figure.GetAllInChildren<RateOverDistance>());
        animator.Play("Swim");
        Assert.Empty(figure.GetAllInChildren<RateOverDistance>());
    }

    [Fact]
    public void A_loop_of_work_ends_in_time_for_its_last_clip()
    {
        // The time allowed is 5 and each clip lasts 1. The change to Serve has to come between 2.9
        // and 3.1 seconds, two clip lengths before the 5 are up.
        Content.LoadText("""
            PoseClip bend: { length: 1 }
            AnimatorTable cook:
              parameters: [{ name: Transition Time, kind: Float, default: 5 }, { name: Done, kind: Trigger }]
              states:
                - name: Stir
                  behaviours: [{ kind: AnimationLoopBehaviour, enterClip: bend, exitClip: bend, triggerName: Done }]
                - { name: Serve }
              changes: [{ from: Stir, to: Serve, when: [{ parameter: Done }] }]
            """);
        var animator = new SceneObject("Cook").Add<Animator>();
        animator.Table = Assets.Get<AnimatorTable>("cook");
        Game.Run(2.9f);
        Assert.Equal("Stir", animator.StateName);
        Game.Run(0.2f);
        Assert.Equal("Serve", animator.StateName);
    }
}
