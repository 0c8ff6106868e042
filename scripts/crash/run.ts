import { crashShift } from './crashShift';

async function main() {
  for (const crashes of [1, 8]) {
    const start = performance.now();
    const cpu = process.cpuUsage();
    const problems = await crashShift({ seed: 1, sales: 200, crashes, lostAnswers: 0 });
    console.log(crashes, Math.round(performance.now() - start), process.cpuUsage(cpu), problems);
  }
}
void main();
