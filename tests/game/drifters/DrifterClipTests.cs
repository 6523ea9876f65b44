/*
 * Checks that drifters' animations fit the jobs and the body they are made for. One test loads a
 * small text with a deliberate gap and expects a single fault, the other loads the real content
 * and examines its drifter table.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class DrifterClipTests : HeadlessTest
{
    [Fact]
    public void A_job_that_waits_for_a_marker_which_a_clip_lacks_stops_the_load()
    {
        // The wreck makes Diving an activity of picking up, and the choices lead from Diving on
        // WaterSurface to Paddle. Bend has the marker, Paddle has none, so exactly one state is at
        // fault.
        const string content = """
            DrifterRigEventType grab: {}
            ProjectProperties fetch: { taskQueue: [{ kind: PickupItems, animationEventType: grab }] }
            PoseClip bend: { markers: [0.5 HandOver grab] }
            PoseClip paddle: {}
            AnimatorTable fetcher:
              parameters: [{ name: Activity, values: Activity }, { name: Floor, values: Navigator.TerrainType }]
              states: [Bend bend, Paddle paddle]
              choices: [{ state: Paddle, when: [Activity Is Diving, Floor Is WaterSurface] }, Bend]
            Template figure: { Animator: { table: fetcher }, MeshAnimator: { animator: / } }
            Template wreck: { Inventory: { pickup: Diving } }
            """;

        var fault = Assert.Single(Assert.Throws<ContentException>(() => Content.LoadText(content)).Faults);

        Assert.Equal("the job 'fetch' waits for 'grab', which the state 'Paddle' lacks (Diving on WaterSurface)", fault.Message);
    }

    [Fact]
    public void Every_activity_has_a_clip_of_its_own_and_every_clip_moves_parts_that_a_drifter_has()
    {
        Content.Load();
        var table = Assets.Get<AnimatorTable>("drifter");
        var layout = Models.Layout("drifter");

        // An activity that ends at the first state has no clip of its own. Only the five listed
        // below may do so.
        var idle = Enum.GetValues<Activity>().Where(activity =>
            table.Choose(new Dictionary<string, float> { ["Activity"] = (int)activity }) == table.States[0]);
        var moved = table.States.SelectMany(state => state.Clip!.Tracks).Select(track => track.Part);

        Assert.Equal(
            [Activity.Idling, Activity.DynamicPortrait, Activity.CrewScreenPortrait, Activity.Landmark_Idling, Activity.None],
            idle);
        // A track may move a part or an anchor. Whatever is left after taking away both names
        // nothing on the figure.
        Assert.Empty(moved.Except(layout.Parts.Select(part => part.Name)).Except(layout.Anchors.Select(anchor => anchor.Name)));
    }
}
